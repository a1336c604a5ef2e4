import { on } from '../core/registry.ts';
import { siteSearch, suggestions } from '../public/site-search.ts';

on('GET search/site', ({ data }) => siteSearch(data), { session: false });
on('GET search/suggestions', ({ data }) => ({ resultData: suggestions(data.q) }), { session: false });
