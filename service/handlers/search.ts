/*
 * Lets visitors search the site and get suggestions while they type.
 */
import { on } from '../calls/registry.ts';
import { siteSearch, suggestions } from '../public/site-search.ts';

on('GET search/site', 'visitor', ({ data }) => siteSearch(data));
on('GET search/suggestions', 'visitor', ({ data }) => ({ resultData: suggestions(data.q) }));
