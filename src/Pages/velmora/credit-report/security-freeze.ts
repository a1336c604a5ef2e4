/*
 * Shows a fixed notice about why the report was delivered despite a security freeze; it has no
 * inputs or state.
 */
import { Component } from '@angular/core';

@Component({
  selector: 'security-freeze',
  template: `
    <strong>Security Freeze:</strong> TransUnion reports that you have placed a security freeze or lock on your credit
    report. However, your credit report has been delivered to you under the exemption for providing a consumer with a
    copy of his or her credit report upon the consumer’s request.
  `,
})
export class SecurityFreeze {}
