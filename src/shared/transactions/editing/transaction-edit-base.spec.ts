import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionEditBase } from './transaction-edit-base';

@Component({ template: '' })
class Editor extends TransactionEditBase {
  readonly Type = (name: string): void => this.SetName(name);
  protected override _BeforeSave = (): Promise<null> => Promise.resolve(null);
  readonly name = (): string => this.edit_item().userDisplayMerchantName;
}

it('typed changes survive a reload of the list, and are dropped for another transaction', () => {
  const item = { id: 't1', userDisplayMerchantName: 'Corner Cafe' } as TransactionRecord;
  const { componentRef, componentInstance: editor } = TestBed.createComponent(Editor);
  componentRef.setInput('item', item);
  editor.Type('Breakfast');
  componentRef.setInput('item', { ...item });
  expect(editor.name()).toBe('Breakfast');
  componentRef.setInput('item', { ...item, id: 't2' });
  expect(editor.name()).toBe('Corner Cafe');
});
