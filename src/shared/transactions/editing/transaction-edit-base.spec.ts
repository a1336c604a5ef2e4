/*
 * Checks when the edit form takes over a new `item` and when it keeps what the member did. Each
 * test sets the input several times, as a reloading list would, and reads the edited copy in
 * between.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionsService } from '../../money/transactions-service';
import { PageFrame } from '../../page/page-frame';
import { TransactionEditBase } from './transaction-edit-base';

@Component({ template: '' })
class Editor extends TransactionEditBase {
  readonly Type = (userDisplayMerchantName: string): void => this.edit_item.patch({ userDisplayMerchantName });
  /**
   * Neither test saves, so this only fills in the hook.
   */
  protected override _BeforeSave = (): Promise<null> => Promise.resolve(null);
  readonly name = (): string => this.edit_item().userDisplayMerchantName;
  readonly income = (): boolean => this.edit_item().income;
  /**
   * Redeclared as a public field so that the tests can call it from outside the class.
   */
  override SetType = super.SetType.bind(this);
  override SetCategory = super.SetCategory.bind(this);
}

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: PageFrame, useValue: { isShown: () => true } }] });
});

it('follows the list until something is typed, which then stays until another transaction is edited', () => {
  const item = { id: 't1', userDisplayMerchantName: 'Corner Cafe' } as TransactionRecord;
  const { componentRef, componentInstance: editor } = TestBed.createComponent(Editor);
  componentRef.setInput('item', { ...item, userDisplayMerchantName: 'CRNR CF' });
  expect(editor.name()).toBe('CRNR CF');
  componentRef.setInput('item', item);
  expect(editor.name()).toBe('Corner Cafe');
  editor.Type('Breakfast');
  // The copy matters: a signal input ignores the same object, so only a new reference counts as a
  // reload.
  componentRef.setInput('item', { ...item });
  expect(editor.name()).toBe('Breakfast');
  // A different id means another transaction, so the typed name gives way to the one in the
  // record.
  componentRef.setInput('item', { ...item, id: 't2' });
  expect(editor.name()).toBe('Corner Cafe');
});

it('keeps the type that the member has chosen when the list loads again', () => {
  // Only category 9 counts as earned, so choosing it below contradicts the type set by hand.
  vi.spyOn(TestBed.inject(TransactionsService), 'IsEarned').mockImplementation((id) => id === 9);
  const item = { id: 't1', userCreated: true, income: false, userSubcategoryId: 3 } as TransactionRecord;
  const { componentRef, componentInstance: editor } = TestBed.createComponent(Editor);
  componentRef.setInput('item', item);
  editor.SetType('expense');
  componentRef.setInput('item', { ...item });
  editor.SetCategory(['Paycheck', 9]);
  // Still false, although the item was replaced and the new category is an earned one.
  expect(editor.income()).toBe(false);
});
