import { Component, computed, input, linkedSignal, output } from '@angular/core';
import pause from '@phosphor-icons/core/regular/pause.svg';
import play from '@phosphor-icons/core/regular/play.svg';
import { ScoreRing } from '../../shared/display/score-ring';
import { pageParts } from '../../shared/forms/page-parts';
import { type Point, quillStroke } from '../../shared/util/quill';

export interface FilmState {
  vidPlaying: boolean;
  vidEnded: boolean;
  vidPaused: boolean;
}

/** Draws a line from left to right through these heights, from 0 (low) to 100. */
function line(heights: readonly number[]): string {
  const step = 300 / (heights.length - 1);
  const points = heights.flatMap((height, i): Point[] => {
    const next = heights[i + 1] ?? height;
    // Adds four points between two heights, on a smooth curve.
    return [0, 0.25, 0.5, 0.75].map((t): Point => {
      const eased = t * t * (3 - 2 * t);
      return [8 + (i + t) * step, 108 - (height + (next - height) * eased)];
    });
  });
  return quillStroke(points.slice(0, -3), (t) => 1.5 + 7 * t);
}

const scenes = [
  { title: 'See your credit score', text: 'And what moves it, up or down.' },
  {
    title: 'Know where it goes',
    text: 'Spent this month, $214 less than the last.',
    figure: '$1,842',
    stroke: line([12, 30, 26, 58, 66, 60, 84, 78, 56]),
  },
  {
    title: 'Watch it grow',
    text: 'Everything you own, less everything you owe.',
    figure: '$86,420',
    stroke: line([6, 14, 12, 28, 34, 46, 44, 68, 92]),
  },
];

/** Three short scenes that show what the app does. They start only on request and can be paused. */
@Component({
  selector: 'homepage-film',
  imports: [pageParts, ScoreRing],
  templateUrl: 'homepage-film.html',
  styleUrl: 'homepage-film.scss',
})
export class HomepageFilm {
  readonly state = input.required<FilmState>();
  readonly stateChange = output<FilmState>();
  readonly over = output();

  protected readonly play = play;
  protected readonly pause = pause;
  protected readonly scenes = scenes;
  /** The first scene is also the still picture before the start and after the end. */
  protected readonly at = linkedSignal({ source: computed(() => this.state().vidEnded), computation: () => 0 });
  protected readonly label = computed(() => {
    const { vidPlaying, vidPaused } = this.state();
    return vidPlaying ? 'Pause' : vidPaused ? 'Play' : 'See how it works';
  });

  protected Toggle(): void {
    const playing = !this.state().vidPlaying;
    this.stateChange.emit({ vidPlaying: playing, vidEnded: false, vidPaused: !playing });
  }

  protected Next(): void {
    if (this.at() < scenes.length - 1) this.at.update((scene) => scene + 1);
    else this.over.emit();
  }
}
