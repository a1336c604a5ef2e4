/*
 * Renders the add-account overlay with different data and checks which ways of adding it offers
 * and what result it closes with.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { markSession } from '../../session/user-session';
import { type AddAccountData, AddAccountOverlay } from './add-account-overlay';

// When isOnOwnAccount() is false, ngOnInit submits choice 2 without asking, so the session has to
// be set before an overlay is created.
beforeEach(() => markSession(true));

/**
 * The returned text is a snapshot taken after whenStable(), so it doesn't follow later choices.
 */
async function open(data: AddAccountData) {
  const overlay = TestBed.createComponent(AddAccountOverlay, { bindings: [inputBinding('data', () => data)] });
  const closed = vi.fn<(result?: string) => void>();
  overlay.componentInstance.closeDialog = closed;
  await overlay.whenStable();
  return { overlay: overlay.componentInstance, closed, text: (overlay.nativeElement as HTMLElement).textContent };
}

it('offers to add an account manually, unless the page leaves that out', async () => {
  expect((await open({})).text).toContain('Manually');
  const { text } = await open({ hide_add_manual_acc_option: true });
  expect(text).toContain('Automatically');
  expect(text).not.toContain('Manually');
});

// With close_on_manual, SubmitChoice returns 'manual' before it changes any state, so the
// overlay's own form never opens.
it('leaves manual accounts to pages that add them in their own way', async () => {
  const { overlay, closed } = await open({ close_on_manual: true });
  overlay.SelectChoice(2);
  overlay.SubmitChoice();
  expect(closed).toHaveBeenCalledWith('manual');
});
