/*
 * Checks that `injectModuleAsync` adds a component with its inputs behind the existing content of
 * an element, and that `destroy` restores the markup.
 */
import { ApplicationRef, Component, Injector, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { injectModuleAsync } from './wc-ui';

@Component({ selector: 'placed-text', template: `Hello {{ name() }}` })
class Greeting {
  readonly name = input('');
}

it('creates a component in existing markup, and removes it again', async () => {
  const article = document.body.appendChild(document.createElement('article'));
  article.append('Text. ');
  const place = (selector: string) =>
    injectModuleAsync(TestBed.inject(ApplicationRef), TestBed.inject(Injector), null, Greeting, selector, {
      name: 'Maya',
    });
  const placed = await place('article');
  expect(article.textContent).toBe('Text. Hello Maya');
  placed.destroy();
  expect(article.innerHTML).toBe('Text. ');
  // The page has no such element here, and the error must name the selector that found nothing.
  await expect(place('aside')).rejects.toThrow('aside');
  article.remove();
});
