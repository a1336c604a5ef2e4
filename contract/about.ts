export interface ExpertRecord {
  avatar?: string;
  /** There is no picture yet, even if an address is given. */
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
  'GET /d2/about/data.json': { data: { stamp?: string }; answer: AboutData };
  /** The data of the public page at `urijs`, for pages without a data file. Further fields are the page's query. */
  'GET /mobile-data': { data: { urijs: string } & Record<string, string>; answer: object };
}
