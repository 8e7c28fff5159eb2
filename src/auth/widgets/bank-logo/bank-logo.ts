import { Component, ViewEncapsulation } from '@angular/core';

/** The bank's mark above the sign-in screens. */
@Component({
  selector: 'bank-logo',
  template: `
    <svg viewBox="0 0 64 64" width="64" height="64" aria-hidden="true" focusable="false">
      <rect width="64" height="64" rx="16" fill="var(--accent)" />
      <path d="M20 45c5 0 7-3 7-10V20h18v25h-7V26h-4v9c0 11-5 16-14 16z" fill="#fff" />
    </svg>
  `,
  styles: 'bank-logo { display: flex; justify-content: center; }',
  encapsulation: ViewEncapsulation.None,
})
export class BankLogo {}
