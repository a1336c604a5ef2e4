/*
 * Hosts the payment processor's form in its own template and turns what was typed there into a
 * card id. After the first render it opens the form in the `#place` element and keeps the handle
 * in a signal; effects then mount it and pass on later changes. A parent waits for
 * `stripe_form_ready` before it calls `CreateMethod` or `ConfirmSetup`, which throw if the form
 * was never opened.
 */
import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { openCards } from '../../../shared/outside/cards';
import type { BillingAddress, CardOptions, Cards, PaymentKind } from '../../../shared/outside/interfaces';
import { cardId } from './payments';

/** The form for a new card. The payment processor provides it. */
@Component({
  selector: 'card-form',
  template: `
    @if (problem(); as text) {
      <p class="qf-message bad" role="alert">{{ text }}</p>
      <button class="qf-button tonal" type="button" (click)="Open()">Retry</button>
    } @else if (!stripe_form_ready()) {
      <div role="status" aria-busy="true" aria-label="Loading the card form">
        <span class="qf-skeleton"></span>
        <span class="qf-skeleton"></span>
      </div>
    }
    <div #place [class.waiting]="!stripe_form_ready()"></div>
  `,
  styles: `
    :host {
      display: block;
    }
    .qf-skeleton {
      height: 56px;
      margin-bottom: 12px;
      border-radius: 14px;
    }
    p {
      margin: 0 0 12px;
    }
    /* Kept in the layout, because the processor's form measures its width. */
    .waiting {
      height: 0;
      overflow: hidden;
    }
  `,
})
export class CardForm {
  readonly kind = input.required<CardOptions['kind']>();
  /** In cents. */
  readonly amount = input(0);
  readonly first = input<PaymentKind>('card');
  readonly only_cards = input(false);
  /** The owner of the card. If missing, the form asks for the address. */
  readonly holder = input<BillingAddress>();

  readonly stripe_form_ready = signal(false);
  protected readonly problem = signal('');

  private readonly _place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly _cards = signal<Cards | null>(null);
  /**
   * An empty object makes the form ask for the address. Switching from one holder to another
   * leaves this undefined, so that alone doesn't update the form.
   */
  private readonly _address = computed(() => (this.holder() ? undefined : {}));
  private _gone = false;

  constructor() {
    afterNextRender(() => void this.Open());
    inject(DestroyRef).onDestroy(() => {
      this._gone = true;
      this._cards()?.destroy();
    });
    // Mounts the form as soon as it is open, and again when the kind or the order of the ways to
    // pay changes.
    effect(() => {
      const both: PaymentKind[] = this.first() === 'card' ? ['card', 'google_pay'] : ['google_pay', 'card'];
      const order: PaymentKind[] = this.only_cards() ? ['card'] : both;
      const kind = this.kind();
      const cards = this._cards();
      if (!cards) return;
      // Untracked, so that a new amount or address reaches the form through the effect below and
      // doesn't mount it again.
      untracked(() => {
        this.stripe_form_ready.set(false);
        cards.mount({ kind, order, amount: this.amount(), address: this._address() });
      });
    });
    // Changing these keeps what was typed into the form.
    effect(() => this._cards()?.update({ amount: this.amount(), address: this._address() }));
  }

  protected async Open(): Promise<void> {
    this.problem.set('');
    // An empty message, as the catch below passes, shows the general text.
    const failed = (message: string): void => this.problem.set(message || 'The card form can’t be loaded right now.');
    try {
      const cards = await openCards(this._place().nativeElement, {
        ready: () => this.stripe_form_ready.set(true),
        failed,
      });
      // The member may leave while the form is still loading. `onDestroy` had no handle to destroy
      // then, so the late one is destroyed here.
      if (this._gone) cards.destroy();
      else this._cards.set(cards);
    } catch {
      failed('');
    }
  }

  /** Registers the card for a payment that follows, and returns its id. */
  async CreateMethod(): Promise<string> {
    return cardId(await this._Ready().createMethod(this.holder()));
  }

  /** Does the same for a card that is only saved. */
  async ConfirmSetup(secret: string): Promise<string> {
    return cardId(await this._Ready().confirmSetup(secret, this.holder()));
  }

  private _Ready(): Cards {
    const cards = this._cards();
    if (!cards) throw new Error('There is no card form');
    return cards;
  }
}
