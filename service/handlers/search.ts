import { on } from '../calls/registry.ts';
import { siteSearch, suggestions } from '../public/site-search.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET search/site', ({ data }) => siteSearch(data), visitor);
on('GET search/suggestions', ({ data }) => ({ resultData: suggestions(data.q) }), visitor);
