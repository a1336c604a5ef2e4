/*
 * Tests the definitions that `QpDigit` builds for its boxes, both as computed values and as
 * rendered inputs, and the label markup of `QpCheckbox`.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { QpCheckbox } from './qp-choice';
import { QpDigit } from './qp-digit';

it('describes its boxes, and marks each of them as wrong once', async () => {
  // The second field is only there to show that two instances give their boxes different names.
  const [field, other] = [TestBed.createComponent(QpDigit), TestBed.createComponent(QpDigit)];
  const boxes = () => [...(field.nativeElement as HTMLElement).querySelectorAll('input')];
  expect(field.componentInstance.focus_on()).toBe('');
  // The first box brings the error class although the field isn't invalid. The second has no
  // `css`, which covers the missing list.
  field.componentRef.setInput('inputs', [{ css: ['digit', 'ng-qf-error'] }, { type: 'tel' }]);
  other.componentRef.setInput('inputs', [{}]);
  await Promise.all([field.whenStable(), other.whenStable()]);
  // The lookup with `focus_on` below starts at the document, so the field has to be part of it.
  document.body.append(field.nativeElement);

  const looks = ['textfield', 'full', 'validate', 'height40', 'qp-digit-input'];
  const { inputFileds } = field.componentInstance;
  expect(inputFileds().map(({ css }) => css)).toEqual([[...looks, 'digit'], looks]);
  expect(boxes().map(({ type }) => type)).toEqual(['text', 'tel']);
  expect(document.querySelector(field.componentInstance.focus_on())).toBe(boxes()[0]);
  expect(inputFileds()[0]?.name).not.toBe(other.componentInstance.inputFileds()[0]?.name);

  const wrong = () => boxes().map(({ classList }) => classList.contains('ng-qf-error'));
  field.componentRef.setInput('invalid', true);
  await field.whenStable();
  expect(wrong()).toEqual([true, true]);
  // The page's description still contains the error class, so without the filter it would be here
  // twice.
  expect(inputFileds()[0]?.css).toEqual([...looks, 'digit', 'ng-qf-error']);
  field.componentRef.setInput('invalid', false);
  await field.whenStable();
  expect(wrong()).toEqual([false, false]);
});

it('builds its label from the available texts', () => {
  const { componentRef, componentInstance } = TestBed.createComponent(QpCheckbox);
  componentRef.setInput('labeldetails', 'by email');
  // The missing label must not leave an empty span. The computed signal is read directly, so there
  // is no rendering to wait for.
  expect(componentInstance.radiolabel()).toBe('<span>by email</span>');
  componentRef.setInput('label', 'Paperless');
  expect(componentInstance.radiolabel()).toBe('<span class="bold-font">Paperless</span><span>by email</span>');
});
