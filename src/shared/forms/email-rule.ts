import { pattern, required, type SchemaPath } from '@angular/forms/signals';
import { emailForm, emailTexts } from './email-form';

/** The field must contain an email address. */
export function emailRule(field: SchemaPath<string>): void {
  required(field, { message: emailTexts.missing });
  pattern(field, emailForm, { message: emailTexts.wrong });
}
