/*
 * Builds addresses that open a message or a share form with the text filled in. Texts and links
 * are percent-encoded, because a space, a line break or an `&` in them would otherwise break or
 * split a parameter.
 */
import { baseUrl } from '../../../shared/core/addresses';

const slogan = 'Quillfin: From Free Credit Scores to Top Quillstride';

/**
 * Ends right before the link, which `email` appends. The `${' '}` writes out a space that an
 * editor could strip from the end of the line.
 */
const mail = `Hey!

You should check out Quillfin! It offers free credit scores and reports that update every day as well as real time credit monitoring and great tips. Let me know what you think.${' '}

Here is the link: `;

const encoded = encodeURIComponent;

/** Addresses for recommending Quillfin: a draft message, or another site's form. */
export const shareAddresses = {
  sms: (link: string): string => `sms:?&body=${encoded(`${slogan} - ${link}`)}`,
  email: (link: string): string => `mailto:?subject=${encoded('Great App')}&body=${encoded(mail + link)}`,
  tweet: (link: string): string => `https://twitter.com/intent/tweet?text=${encoded(`${slogan} - ${link}`)}`,
  linked: (link: string): string =>
    `https://www.linkedin.com/shareArticle?mini=false&source=Quillfin&url=${encoded(link)}&title=${encoded(slogan)}`,
  fb: (link: string): string =>
    `https://www.facebook.com/sharer/sharer.php?display=popup&skip_api_login=1&u=${encoded(link)}&title=${encoded(slogan)}`,
};

/**
 * Follows the keys above, so a new entry extends it.
 */
export type ShareKind = keyof typeof shareAddresses;

export const ownAddress = (): string => baseUrl() || location.origin;
