import type { DestroyRef } from '@angular/core';

/** Fireworks over an element, once, as soon as all of it can be seen. With reduced motion nothing moves. */
export function celebrateOnce(element: HTMLElement, destroyed: DestroyRef): void {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
  const watcher = new IntersectionObserver(
    ([entry]) => {
      if (!entry?.isIntersecting) return;
      watcher.disconnect();
      void import('./fireworks').then(({ EventFireWorks }) => {
        if (destroyed.destroyed) return;
        const { runFireWorks, destroyFireWorks } = EventFireWorks(element);
        destroyed.onDestroy(destroyFireWorks);
        runFireWorks();
      });
    },
    { threshold: 1 },
  );
  watcher.observe(element);
  destroyed.onDestroy(() => watcher.disconnect());
}
