/*
 * Shows scores, amounts and shares with values picked for their edges. Next to ordinary numbers
 * there are negative ones, a change of zero, null and an empty list. Amounts are given as whole
 * cents, so 428614 means 4,286.14 dollars.
 */
import { Component } from '@angular/core';
import { ScoreRing } from '../../../../shared/display/score-ring';
import { Shares } from '../../../../shared/display/shares';
import { pageParts } from '../../../../shared/forms/page-parts';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * The first ring sits on a card with the ink class and the second on the plain background, with a
 * rise and a fall inside them. The third has no score and no content.
 */
@Component({
  imports: [pageParts, ScoreRing],
  template: `
    <div class="qf-card qf-ink">
      <qf-score-ring [score]="742"><qf-delta [change]="12" text="12 Points" /></qf-score-ring>
    </div>
    <qf-score-ring [score]="486"><qf-delta [change]="-31" text="31 Points" /></qf-score-ring>
    <qf-score-ring [score]="null" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 20px;
    }
  `,
})
class Rings {}

/**
 * The second line is a fall marked with better="down", for an amount where less is good news. The
 * last line passes null, which is a different case from zero.
 */
@Component({
  imports: [pageParts],
  template: `
    <p><qf-figure [cents]="428614" size="xl" with_cents /></p>
    <p><qf-figure [cents]="184216" /> <qf-delta [change]="-21400" better="down" since="vs. last month" /></p>
    <p><qf-figure [cents]="-3600" /> <qf-delta [change]="987000" since="vs. last year" /></p>
    <p><qf-figure [cents]="24890000" size="md" /> <qf-delta [change]="0" since="vs. last month" /></p>
    <p><qf-figure [cents]="null" /></p>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      margin: 8px 0;
    }
  `,
})
class Figures {}

/**
 * The same component in its default shape, as a ring with a figure in its middle content, and with
 * no parts.
 */
@Component({
  imports: [pageParts, Shares],
  template: `
    <qf-shares [parts]="worth" />
    <qf-shares shape="ring" [parts]="spending"><qf-figure [cents]="184200" /></qf-shares>
    <qf-shares [parts]="[]" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 28px;
    }
  `,
})
class Parts {
  protected readonly worth = [
    { name: 'Assets', value: 24_890_000 },
    { name: 'Debts', value: 16_248_000 },
  ];
  /**
   * These seven values add up to 184,200, the figure that the template writes inside the ring.
   * That figure isn't computed, so change both together. The long name shows what the legend does
   * with little room.
   */
  protected readonly spending = [
    { name: 'Home', value: 86_000 },
    { name: 'Groceries', value: 41_200 },
    { name: 'Dining and everything that is eaten outside', value: 22_400 },
    { name: 'Car', value: 15_100 },
    { name: 'Health', value: 9_600 },
    { name: 'Gifts', value: 6_200 },
    { name: 'Pets', value: 3_700 },
  ];
}

export const figures: GalleryEntry[] = [
  { name: 'Credit score', component: Rings },
  { name: 'Amounts and changes', component: Figures },
  { name: 'Shares', component: Parts },
];
