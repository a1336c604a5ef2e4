import { Component, computed, input } from '@angular/core';
import type { TableCell } from '../../../contract/calculators.ts';
import { states } from '../util/states';

/** A tile map of the states: each tile is roughly where the state is on a real map. */
const rows = [
  'AK .. .. .. .. .. .. .. .. .. .. ME',
  '.. .. .. .. .. .. .. .. .. .. VT NH',
  '.. WA ID MT ND MN IL WI MI NY RI MA',
  '.. OR NV WY SD IA IN OH PA NJ CT ..',
  '.. CA UT CO NE MO KY WV VA MD DE ..',
  '.. .. AZ NM KS AR TN NC SC DC .. ..',
  '.. .. .. .. OK LA MS AL GA .. .. ..',
  'HI .. .. .. TX .. .. .. .. FL .. ..',
].map((row) => row.split(' '));

/** Strengths of the tile color in percent. They are chosen so that the state's code stays readable on each. */
const shades = [8, 20, 32, 84, 100];

/** Compares the states: the higher the value, the stronger the color. */
@Component({
  selector: 'state-map',
  template: `
    @for (tile of tiles(); track $index) {
      @if (tile.value === undefined) {
        <i></i>
      } @else {
        <span [class.dark]="tile.shade > 50" [class.chosen]="tile.name === chosen()" [style.--shade.%]="tile.shade">
          {{ tile.code }}
        </span>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(12, minmax(0, 1fr));
      gap: 2px;
      max-width: 440px;
      margin: auto;
    }
    span {
      display: grid;
      place-items: center;
      aspect-ratio: 1;
      border-radius: 5px;
      background: color-mix(in srgb, var(--qf-chart-1) var(--shade), var(--qf-card));
      font-size: 0.625rem;
      font-weight: 620;
    }
    .dark {
      color: var(--qf-on-primary);
    }
    .chosen {
      outline: 2px solid var(--qf-text);
    }
  `,
  host: { role: 'img', '[attr.aria-label]': 'label()' },
})
export class StateMap {
  /** A row for each state: its name and its value. The first row has the labels. */
  readonly table = input.required<readonly TableCell[][]>();
  /** The name of the state that the reader selected. */
  readonly chosen = input('');
  readonly format = input.required<(value: number) => string>();

  private readonly _values = computed(() => new Map(this.table().slice(1) as [string, number][]));
  protected readonly tiles = computed(() => {
    const all = [...this._values().values()].sort((a, b) => a - b);
    return rows.flat().map((code) => {
      const name = states[code] ?? '';
      const value = this._values().get(name);
      const step = Math.floor((all.indexOf(value ?? 0) / all.length) * shades.length);
      return { code, name, value, shade: shades[step] ?? 0 };
    });
  });
  protected readonly label = computed(() => {
    const all = [...this._values()].sort(([, a], [, b]) => a - b);
    const ends = [all[0], all.at(-1)].map((end) => end && `${end[0]} (${this.format()(end[1])})`);
    return `Map of the states, from ${ends.join(' to ')}`;
  });
}
