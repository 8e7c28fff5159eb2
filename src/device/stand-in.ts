import { AbstractType, Provider } from '@angular/core';

/** Puts an implementation behind one of the device's interfaces; it is made on first use. */
export function standIn<Interface>(
  token: AbstractType<Interface>,
  make: () => Interface,
): Provider {
  return { provide: token, useFactory: make };
}
