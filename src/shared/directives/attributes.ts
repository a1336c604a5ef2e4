/*
 * Two directives write bound attributes to their host element, each in an effect that runs again
 * when an input changes. They differ in what removes an attribute: a separate condition in one,
 * the value itself in the other.
 */
import { Directive, effect, ElementRef, inject, input } from '@angular/core';

type Value = string | number | boolean | null | undefined;
type Attributes = Record<string, Value> | readonly { attribute: string; value: Value }[];

const pairs = (attributes: Attributes): [string, Value][] =>
  Array.isArray(attributes)
    ? attributes.map(({ attribute, value }) => [attribute, value])
    : Object.entries(attributes as Record<string, Value>);

/** Sets attributes while a condition holds. */
@Directive({ selector: '[ng-attribute]' })
export class Attribute {
  readonly attributes = input.required<Attributes>({ alias: 'ng-attribute' });
  readonly when = input(true, { alias: 'ng-attribute-when' });

  constructor() {
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    effect(() => {
      for (const [name, value] of pairs(this.attributes())) {
        // Only `when` removes here: null gives an empty attribute, and false is written as
        // "false".
        if (this.when()) nativeElement.setAttribute(name, String(value ?? ''));
        else nativeElement.removeAttribute(name);
      }
    });
  }
}

/** Sets SVG attributes. Those that are empty, zero or false are removed. */
@Directive({ selector: '[ng-svg-attr]' })
export class ngSvg {
  readonly attributes = input.required<Record<string, Value>>({ alias: 'ng-svg-attr' });

  constructor() {
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    effect(() => {
      for (const [name, value] of Object.entries(this.attributes())) {
        // The number 0 removes the attribute, but the text "0" is truthy and is written, so pass
        // text to keep a zero.
        if (value) nativeElement.setAttribute(name, String(value));
        else nativeElement.removeAttribute(name);
      }
    });
  }
}
