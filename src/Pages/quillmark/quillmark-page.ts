/*
 * Shows the overall score and the components it is made of, each leading to its own page or to the
 * question that is still missing. The score data comes from the guard, while the first name is
 * loaded separately so that the page needn't wait for it. After the first rendering, an
 * introduction opens unless this device has stored that it was shown.
 */
import { afterNextRender, Component, computed, signal } from '@angular/core';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { QuillmarkData } from '../../../contract/quillmark.ts';
import { addressKind } from '../../shared/core/address-kind';
import { navigateTo } from '../../shared/core/navigate';
import { LocalStorage } from '../../shared/core/stored';
import { ProfileFetch } from '../../shared/data/profile-data';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { pageRoutes } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { componentAddress, type ComponentName, componentsOf, missingInput, ratingLook, ratingText } from './components';
import { QMGuard } from './qm-guard';
import { ScoreRings } from '../../shared/display/score-rings';
import { mayEdit } from '../../shared/session/user-session';

/** The member's overall score and its four components. */
@Component({
  selector: 'quillmark-page',
  imports: [pageParts, ScoreRings],
  templateUrl: 'quillmark-page.html',
  styleUrl: 'quillmark-page.scss',
})
export class Page extends VelmoraPage<QuillmarkData> {
  protected readonly page_headline =
    'Quillmark is an innovative new tool that empowers you to holistically monitor your overall financial health. Below is a breakdown of the four key components of your Quillmark.';
  protected readonly right = right;
  protected readonly first_name = signal('');
  protected readonly overall = computed(() => this.data().wallet.quillMark.overallScore);
  /**
   * The components keep the order in which componentsOf returns them. The ring number stops at 2,
   * so positions 0, 1, 2, 3 give rings 0, 1, 2, 2. opens tells whether the component's address
   * counts as a page.
   */
  protected readonly components = computed(() =>
    Object.values(componentsOf(this.data().wallet)).map((component, i) => ({
      ...component,
      rating: ratingText(component.entry),
      look: ratingLook(component.entry),
      ring: Math.min(i, 2),
      opens: addressKind(`/quillmark/${component.name}`) === 'page',
    })),
  );
  private readonly _dialog = dialogHost();

  constructor() {
    super();
    // The heading has no name until it has been loaded.
    ProfileFetch().then(
      ({ firstName }) => this.first_name.set(firstName),
      () => undefined,
    );
    // Waits until the page is rendered, so the introduction opens over finished content. Nothing
    // waits for the returned promise.
    afterNextRender(() => void this._Introduce());
  }

  /**
   * For members who may edit, missing input can change the address; null stands for nothing to
   * ask.
   */
  protected Component(name: ComponentName): void {
    // Guests who may only look have no questions to answer.
    navigateTo(componentAddress(name, mayEdit() ? missingInput(this.data().wallet.quillMark) : null));
  }

  /** Shows the introduction once per member on this device. */
  private async _Introduce(): Promise<void> {
    if (LocalStorage.get('quillmark_introduced')) return;
    // Loaded on demand, so members who have seen the introduction don't fetch its code.
    const { QmOverlay } = await import('./qm-overlay');
    await this._dialog.Ask(QmOverlay);
    // Stored after the dialog has been answered. If loading or asking fails, or the page is closed
    // before that, the introduction comes up again next time.
    LocalStorage.set('quillmark_introduced', true);
  }
}

export const RoutePageModule = pageRoutes(Page, QMGuard);
