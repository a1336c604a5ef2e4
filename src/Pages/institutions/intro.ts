import type { IntroRecord } from '../../../contract/institutions.ts';

export interface Intro {
  /** Markup. */
  text: string;
  /** An editor's own, which can be long. */
  custom?: true;
  /** Offers to see all of them again, by this name. */
  reset?: string;
}

/** What stands above the list. A record without its own noun takes the page's title. */
export function setIntro(intro: string | IntroRecord, page_title: string): Intro {
  if (typeof intro === 'string') return { text: intro };
  const { type, count = '', loc = '', inst = page_title.toLowerCase(), content = '' } = intro;
  if (type === 'custom' || type === 'custom-loc') return { text: content, custom: true };
  if (type === 'loc')
    return { text: `Below are <strong>${count}</strong> with a location close to or in ${loc}.`, reset: inst };
  return {
    text: `Please find below <strong>${count}</strong>. Use the filters to refine or expand your ${inst} search.`,
  };
}
