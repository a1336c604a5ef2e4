/*
 * Keeps a dialog in step with the query of the address. When the parameter appears, show fetches
 * the achievements and opens the overlay; when it disappears, the subscription closes the dialog.
 * If the dialog ends first, show changes the address itself. Both sides share the flag "open".
 */
import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type Params, Router } from '@angular/router';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { accepted } from '../../../../../shared/data/data-module';
import type { ngModalDialog } from '../../../../../shared/overlay/modal-dialog';
import { isMobile767 } from '../../../../../shared/util/platform';

/** Shows the achievements while the address is "dashboard?my_achievements=true". */
export function followAchievementsLink(dialog: ngModalDialog): void {
  // inject and takeUntilDestroyed need an injection context, so this function must be called from
  // a constructor or field initializer.
  const [route, router, location] = [inject(ActivatedRoute), inject(Router), inject(Location)];
  let open = false;

  const show = async (query: Params): Promise<void> => {
    // Set before the first await, so that another query emitted during loading doesn't start a
    // second run.
    open = true;
    const from_link = Boolean(query['as_link']);
    try {
      const achievements = accepted(await API.fetch({ data: { action: 'get-celebratory-events' }, silent: true }));
      const { CelebratoryOverlay, isNothing } = await import('./celebratory-overlay');
      const close_btn_txt = from_link ? 'Back' : 'Back to Dashboard';
      // The address can have changed during the two awaits above, so the flag is checked again.
      if (open && !isNothing(achievements))
        await dialog.Ask(CelebratoryOverlay, { ...achievements, close_btn_txt }, { fullscreen: isMobile767() });
    } catch (failure) {
      // The dashboard works without them.
      if (!(failure instanceof HttpFailure)) throw failure;
    }
    // If the dialog was closed by navigating away, the address is already a different one.
    if (!open) return;
    // Otherwise only the parameter is dropped, and replaceUrl keeps the history from leading back
    // to the dialog.
    if (from_link) location.back();
    else
      await router.navigate([], {
        queryParams: { my_achievements: null },
        queryParamsHandling: 'merge',
        replaceUrl: true,
      });
  };

  route.queryParams.pipe(takeUntilDestroyed()).subscribe((query) => {
    const is_linked = Boolean(query['my_achievements']);
    if (is_linked && !open) void show(query);
    if (!is_linked && open) {
      // Cleared before closing, because show continues after the dialog and must then leave the
      // address alone.
      open = false;
      void dialog.Close();
    }
  });
}
