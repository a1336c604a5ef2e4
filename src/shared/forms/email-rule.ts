import { pattern, required, type SchemaPath } from '@angular/forms/signals';
import { Validators } from '../util/validators';

const email = new RegExp(`^\\s*${Validators.email.source.slice(1, -1)}\\s*$`, 'i');

/**
 * The field must contain an email address. Blanks around it are allowed, because they are removed before it is sent.
 */
export function emailRule(field: SchemaPath<string>): void {
  required(field, { message: 'Enter your email' });
  pattern(field, email, { message: 'Enter an email such as name@example.com' });
}
