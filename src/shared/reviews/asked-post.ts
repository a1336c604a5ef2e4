import { ElementRef, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ScrollerService } from '../directives/scroller-service';

/**
 * The post that the address asks for, as links in emails do: an answer or a review. `show` scrolls to it, or to
 * another post, once it is in the component's list.
 */
export function askedPost(kind: 'answer_id' | 'review'): { id?: string; show: (post?: string) => void } {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const scroller = inject(ScrollerService);
  const id = inject(ActivatedRoute).snapshot.queryParams[kind] as string | undefined;
  const show = (post = ''): void => {
    const target = host.querySelector<HTMLElement>(`[id="${CSS.escape(post)}"]`);
    target?.focus({ preventScroll: true });
    if (target) void scroller.scrollTo({ target, offset: 16 });
  };
  // The delay lets the page finish sliding in.
  return { id, show: (post = id) => void setTimeout(() => show(post), 300) };
}
