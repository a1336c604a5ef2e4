const encoded = encodeURIComponent;

/** Marks visits that began with a shared mail. */
const marked = (link: string): string => `${link}${link.includes('?') ? '&' : '?'}utm_source=emailshare`;

/** A mail that is written already: whoever opens it only chooses to whom it goes. */
export const emailLink = (title: string, link: string): string =>
  `mailto:?subject=${encoded(title)}&body=${encoded(`From Quillfin:\n${title}\n${marked(link)}`)}`;

/** Where the networks take links from everybody. */
export const networks = [
  { name: 'Facebook', share: (link: string) => `https://www.facebook.com/share.php?u=${encoded(link)}` },
  {
    name: 'Twitter',
    share: (link: string, title: string) =>
      `https://twitter.com/intent/tweet?text=${encoded(title)}&url=${encoded(link)}`,
  },
  {
    name: 'LinkedIn',
    share: (link: string, title: string) =>
      `https://www.linkedin.com/shareArticle?mini=true&source=Quillfin&url=${encoded(link)}&title=${encoded(title)}`,
  },
] as const;
