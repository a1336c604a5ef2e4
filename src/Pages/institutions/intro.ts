import type { IntroRecord } from '../../../contract/institutions.ts';

export interface Intro {
  /** May contain markup. */
  text: string;
  /** The text was written by an editor and can be long. */
  custom?: true;
  /** The noun for a link that shows all of them again. */
  reset?: string;
}

/** The introduction above the list. If the record has no noun of its own, the page's title is used. */
export function setIntro(intro: string | IntroRecord, page_title: string): Intro {
  if (typeof intro === 'string') return { text: intro };
  const { type, count = '', loc = '', inst = page_title.toLowerCase(), content = '' } = intro;
  if (type === 'custom' || type === 'custom-loc') return { text: content, custom: true };
  if (type === 'loc') {
    const are = count.startsWith('1 ') ? 'is' : 'are';
    return { text: `Below ${are} <strong>${count}</strong> with a location close to or in ${loc}.`, reset: inst };
  }
  return {
    text: `Please find below <strong>${count}</strong>. Use the filters to refine or expand your ${inst} search.`,
  };
}
