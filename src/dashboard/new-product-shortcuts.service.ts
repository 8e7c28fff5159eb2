import { inject, Service } from '@angular/core';
import { BehaviorSubject, catchError, defaultIfEmpty, map, of } from 'rxjs';
import { AnonymousRequestService } from '@bank/core/requests/anonymous-request.service';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';
import { resourcePicture } from '@bank/core/requests/resource-picture';

/** A tile of the main page that leads to opening a product. */
export interface NewProductShortcut {
  id: number | string;
  title: string;
  /** An address of the application. */
  url: string;
  show: boolean;
  /** Both pictures are values for `background-image`; in the bank's file they are paths. */
  img?: string;
  imgBg?: string;
}

@Service()
export class NewProductShortcutsService {
  /** Null until the first load has ended; undefined when the bank offers none; empty when the load failed. */
  readonly newProductShortcuts$ = new BehaviorSubject<NewProductShortcut[] | null | undefined>(
    null,
  );
  private readonly _requests = inject(AnonymousRequestService);

  getNewProducts(): void {
    this._requests
      .get<{ newproduct?: NewProductShortcut[] }>(
        `${EndpointConfig.BasePathWithoutJson}resources/NewProduct/NewProduct.json`,
        { isOptional: true },
      )
      .pipe(
        map(({ Data }) => (Data.newproduct?.length ? Data.newproduct.map(shortcut) : undefined)),
        catchError(() => of([])),
        defaultIfEmpty([]),
      )
      .subscribe((shortcuts) => this.newProductShortcuts$.next(shortcuts));
  }
}

function shortcut({ id, title, url, show, img, imgBg }: NewProductShortcut): NewProductShortcut {
  return { id, title, url, show, img: resourcePicture(img), imgBg: resourcePicture(imgBg) };
}
