/*
 * Gives seeded articles one shape: headed parts in reading order, with optional extras beside them
 * that the markup can point to.
 */
import type { EduArticle, EduChart, EduMap, EduTable } from '../../contract/education.ts';
import type { ExpertEntry } from '../../contract/experts.ts';

export interface SeedArticle {
  slug: string;
  kind: 'guides' | 'aw' | 'studies' | 'reviews';
  title: string;
  sub_title?: string;
  author: string;
  checker?: string;
  /** "YYYY-MM-DD". */
  day: string;
  /** Heading and markup. */
  parts: [heading: string, markup: string][];
  /**
   * A part places a chart with an element whose `data-h-chart-id` equals the chart's `chartId`, as
   * with "factors" in the guide on scores.
   */
  charts?: EduChart[];
  tables?: EduTable[];
  maps?: EduMap[];
  experts?: ExpertEntry[];
  review?: { card: string; pros: string[]; cons: string[] };
  disclosure?: EduArticle['proddisclosure'];
}
