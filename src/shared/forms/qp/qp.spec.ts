import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { QpCheckbox } from './qp-choice';
import { QpDigit } from './qp-digit';

it('prepares its boxes, and marks each as wrong once', async () => {
  const [one, other] = [TestBed.createComponent(QpDigit), TestBed.createComponent(QpDigit)];
  const boxes = () => [...(one.nativeElement as HTMLElement).querySelectorAll('input')];
  expect(one.componentInstance.focus_on()).toBe('');
  one.componentRef.setInput('inputs', [{ css: ['digit', 'ng-qf-error'] }, { type: 'tel' }]);
  other.componentRef.setInput('inputs', [{}]);
  await Promise.all([one.whenStable(), other.whenStable()]);
  document.body.append(one.nativeElement);

  const looks = ['textfield', 'full', 'validate', 'height40', 'qp-digit-input'];
  const { inputFileds } = one.componentInstance;
  expect(inputFileds().map(({ css }) => css)).toEqual([[...looks, 'digit'], looks]);
  expect(boxes().map(({ type }) => type)).toEqual(['text', 'tel']);
  expect(document.querySelector(one.componentInstance.focus_on())).toBe(boxes()[0]);
  expect(inputFileds()[0]?.name).not.toBe(other.componentInstance.inputFileds()[0]?.name);

  const wrong = () => boxes().map(({ classList }) => classList.contains('ng-qf-error'));
  one.componentRef.setInput('invalid', true);
  await one.whenStable();
  expect(wrong()).toEqual([true, true]);
  expect(inputFileds()[0]?.css).toEqual([...looks, 'digit', 'ng-qf-error']);
  one.componentRef.setInput('invalid', false);
  await one.whenStable();
  expect(wrong()).toEqual([false, false]);
});

it('builds a label from what it has', () => {
  const { componentRef, componentInstance } = TestBed.createComponent(QpCheckbox);
  componentRef.setInput('labeldetails', 'by email');
  expect(componentInstance.radiolabel()).toBe('<span>by email</span>');
  componentRef.setInput('label', 'Paperless');
  expect(componentInstance.radiolabel()).toBe('<span class="bold-font">Paperless</span><span>by email</span>');
});
