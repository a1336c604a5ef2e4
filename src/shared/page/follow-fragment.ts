import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';

/** Shows the part of the page that the address names after its "#". */
export function followFragment(): void {
  inject(ActivatedRoute)
    .fragment.pipe(takeUntilDestroyed())
    .subscribe((id) => id && setTimeout(() => show(id))); // waits until the new page has scrolled to its top
}

function show(id: string): void {
  const section = document.getElementById(id);
  section?.scrollIntoView();
  section?.focus({ preventScroll: true });
}
