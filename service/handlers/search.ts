import { on } from '../registry.ts';
import { siteSearch, suggestions } from '../site-search.ts';

on('GET search/site', ({ data }) => siteSearch(data), { session: false });
on('GET search/suggestions', ({ data }) => ({ resultData: suggestions(data.q) }), { session: false });
