export interface ExpertRecord {
  avatar?: string;
  /** Nobody has taken a picture yet, whatever the address says. */
  noavatar?: boolean;
  /** May have markup, as `bio` does. */
  name: string;
  profile_url: string;
  title: string;
  bio: string;
}

export interface AboutData {
  pagedata?: { editors_data?: ExpertRecord[] };
}

export interface AboutCalls {
  'GET /d2/about/data.json': { data: { stamp: string }; answer: AboutData };
  /** What the file of the public page at `urijs` holds, for when there is none. Further fields are its query. */
  'GET /mobile-data': { data: { urijs: string } & Record<string, string>; answer: object };
}
