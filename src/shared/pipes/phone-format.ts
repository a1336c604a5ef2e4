/*
 * Formats a phone number for templates; null and undefined reach `numberToPhone` as an empty
 * string.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { numberToPhone } from '../util/texts';

/** "(555) 123-4567". */
@Pipe({ name: 'phoneformat' })
export class PhoneFormat implements PipeTransform {
  transform(value: string | number | null | undefined): string {
    return numberToPhone(value ?? '');
  }
}
