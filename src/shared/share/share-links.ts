const encoded = encodeURIComponent;

/** Marks the link, so that we can count visits from shared emails. */
const marked = (link: string): string => `${link}${link.includes('?') ? '&' : '?'}utm_source=emailshare`;

/** A link that opens a finished email. The member only has to choose the recipient. */
export const emailLink = (title: string, link: string): string =>
  `mailto:?subject=${encoded(title)}&body=${encoded(`From Quillfin:\n${title}\n${marked(link)}`)}`;

/** The addresses where social networks accept links. */
export const networks = [
  {
    name: 'Facebook',
    share: (link: string, title: string) =>
      `https://www.facebook.com/share.php?display=popup&skip_api_login=1&u=${encoded(link)}&title=${encoded(title)}`,
  },
  {
    name: 'Twitter',
    share: (link: string, title: string) =>
      `https://twitter.com/intent/tweet?text=${encoded(`${title} ${link} via @Quillfin`)}`,
  },
  {
    name: 'LinkedIn',
    share: (link: string, title: string) =>
      `https://www.linkedin.com/shareArticle?mini=true&source=Quillfin&url=${encoded(link)}&title=${encoded(title)}`,
  },
] as const;
