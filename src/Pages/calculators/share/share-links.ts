import { baseUrl } from '../../../shared/core/addresses';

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
  const address = encodeURIComponent(link);
  const words = encodeURIComponent(title).replaceAll('%20', '+');
  const mailed = `${link}${link.includes('?') ? '&' : '?'}utm_source=emailshare`;
  const text = ['From Quillfin:', title, mailed].join('\n');
  return {
    fb: `https://www.facebook.com/share.php?display=popup&skip_api_login=1&u=${address}&title=${words}`,
    tw: `https://twitter.com/intent/tweet?text=${words}+${address}+via+%40Quillfin`,
    lnk: `https://www.linkedin.com/shareArticle?mini=true&source=Quillfin&url=${address}&title=${words}`,
    email: `mailto:?subject=${encodeURIComponent(title)}&body=${encodeURIComponent(text)}`,
    link,
  };
}
