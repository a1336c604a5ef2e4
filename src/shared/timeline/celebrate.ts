import type { DestroyRef } from '@angular/core';

/**
 * Shows fireworks over an element once, when it is completely visible. It does nothing if the member prefers reduced
 * motion.
 */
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
