import { baseUrl } from '../../../shared/core/addresses';
import { emailLink, networks } from '../../../shared/share/share-links';

export interface ShareLinks {
  fb: string;
  tw: string;
  /** The address for sharing on LinkedIn. */
  lnk: string;
  email: string;
  /** The address of the page itself. */
  link: string;
}

/** Addresses for sharing a page. `path` is its address in the app. */
export function shareLinks(title: string, path: string): ShareLinks {
  const link = (baseUrl() || location.origin) + path;
  const [facebook, twitter, linkedin] = networks;
  return {
    fb: facebook.share(link, title),
    tw: twitter.share(link, title),
    lnk: linkedin.share(link, title),
    email: emailLink(title, link),
    link,
  };
}
