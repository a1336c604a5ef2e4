/** An author named "Unknown" has no profile page. */
export interface EduPerson {
  name: string;
  title?: string;
  avatar?: string;
  /** The address of their profile. */
  link?: string;
  /** Who they are. Contains markup. */
  about?: string;
}

export interface ExpertAnswer {
  QUESTION: string;
  ANSWER: string;
}

export interface ExpertEntry {
  AUTHOR: string;
  HASHTAG: string;
  TITLE?: string;
  AVATAR?: string;
  ANSWERS: ExpertAnswer[];
}
