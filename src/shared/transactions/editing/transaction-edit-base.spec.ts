import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { PageFrame } from '../../page/page-frame';
import { TransactionEditBase } from './transaction-edit-base';

@Component({ template: '' })
class Editor extends TransactionEditBase {
  readonly Type = (userDisplayMerchantName: string): void => this.edit.patch({ userDisplayMerchantName });
  protected override _BeforeSave = (): Promise<null> => Promise.resolve(null);
  readonly name = (): string => this.edit().userDisplayMerchantName;
}

it('follows the list until something is typed, which then stays until another transaction is edited', () => {
  TestBed.configureTestingModule({ providers: [{ provide: PageFrame, useValue: { isShown: () => true } }] });
  const item = { id: 't1', userDisplayMerchantName: 'Corner Cafe' } as TransactionRecord;
  const { componentRef, componentInstance: editor } = TestBed.createComponent(Editor);
  componentRef.setInput('item', { ...item, userDisplayMerchantName: 'CRNR CF' });
  expect(editor.name()).toBe('CRNR CF');
  componentRef.setInput('item', item);
  expect(editor.name()).toBe('Corner Cafe');
  editor.Type('Breakfast');
  componentRef.setInput('item', { ...item });
  expect(editor.name()).toBe('Breakfast');
  componentRef.setInput('item', { ...item, id: 't2' });
  expect(editor.name()).toBe('Corner Cafe');
});
