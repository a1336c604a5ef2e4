import { afterNextRender, booleanAttribute, Component, ElementRef, inject, input } from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import type { FieldError } from '../../../contract/calls.ts';
import { ErrorList } from '../../shared/forms/error-list';
import { pageParts } from '../../shared/forms/page-parts';
import { Recaptcha } from '../../shared/outside/recaptcha';

/** What the frame needs to know about a screen. Every `JoinPage` provides it. */
export interface JoinScreenPage {
  submitting(): boolean;
  needcaptcha(): boolean;
  error_list(): FieldError[];
  Submit(): Promise<void>;
  SubmitCaptcha(token: string): void;
  Back(): void;
}

/** A question with its fields and one filled button. Content marked `more` appears below the button. */
@Component({
  selector: 'join-screen',
  imports: [ErrorList, pageParts, Recaptcha],
  templateUrl: 'join-screen.html',
  styleUrl: 'join-screen.scss',
})
export class JoinScreen {
  readonly page = input.required<JoinScreenPage>();
  readonly heading = input.required<string>();
  readonly sub = input('');
  /** Empty if the screen has buttons of its own. */
  readonly button = input('Continue');
  readonly with_back = input(true);
  /** The member can't go on for now. */
  readonly blocked = input(false, { transform: booleanAttribute });

  protected readonly back = back;

  constructor() {
    const screen = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() =>
      screen
        .querySelector<HTMLElement>('form :is(input:not([type=radio], [type=checkbox], [tabindex]), textarea)')
        ?.focus(),
    );
  }
}
