import { inject, Service } from '@angular/core';
import { DomSanitizer, SafeHtml, SafeResourceUrl } from '@angular/platform-browser';
import createPurifier, { Config, DOMPurify } from 'dompurify';
import { checkLink } from '../links/check-link';
import { EndpointConfig } from '../requests/endpoint-config';

const allowed: Config = {
  // prettier-ignore
  ALLOWED_TAGS: [
    'a', 'abbr', 'b', 'big', 'blockquote', 'br', 'caption', 'center', 'code', 'col', 'colgroup', 'dd',
    'del', 'div', 'dl', 'dt', 'em', 'figcaption', 'figure', 'font', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6',
    'hr', 'i', 'img', 'ins', 'li', 'mark', 'nobr', 'ol', 'p', 'pre', 'q', 's', 'section', 'small', 'span',
    'strike', 'strong', 'sub', 'sup', 'table', 'tbody', 'td', 'tfoot', 'th', 'thead', 'tr', 'tt', 'u',
    'ul', 'wbr',
  ],
  // prettier-ignore
  ALLOWED_ATTR: [
    'align', 'alt', 'class', 'color', 'colspan', 'data-action', 'data-link', 'height', 'href', 'id',
    'rel', 'rowspan', 'scope', 'span', 'src', 'start', 'style', 'target', 'title', 'type', 'valign',
    'width',
  ],
  ALLOW_DATA_ATTR: false,
  ALLOWED_URI_REGEXP: /^(?:https?:\/\/|tel:|mailto:|[^a-z]|[a-z\d+.-]+(?:[^a-z\d+.\-:]|$))/i,
};

/** What a style may change: how a text looks in its place, never where it lies or what it loads. */
const harmlessStyle =
  /^(background-color|border|color|display|float|font|height|letter-spacing|line-height|list-style-type|margin|max-|min-|opacity|overflow-wrap|padding|text-|vertical-align|white-space|width|word-)/;

/** The classes made for texts. Any other would dress a text up as a part of the application. */
const textClass = /^(balance_kopek|currency|hint-phone-number|status-badge\w*|tel-link)$/;

/** Markup that may grow out of its lines and lie over what stands beside it. */
const mayGrow = /<(big|table)| style=/;

/** What a whole screen of markup needs beyond that. */
const layoutStyle =
  /^(align-|aspect-ratio|background|bottom|box-|column-gap|flex|gap|grid|inset|justify-|left|object-|order|overflow|position|right|row-gap|top|transform|z-index)/;

/**
 * The one place where markup from outside becomes part of the page, and an address the source of a
 * frame. Nothing else in the project marks either as trusted.
 */
@Service()
export class MarkupCleaner {
  private readonly _sanitizer = inject(DomSanitizer);
  private readonly _purifier = createCleaner([harmlessStyle]);
  private _screenPurifier?: DOMPurify;

  /** The markup without anything that could run, load or lead elsewhere than a link says. */
  clean(markup: string | null | undefined): string {
    return markup ? this._purifier.sanitize(markup, allowed) : '';
  }

  /**
   * The cleaned markup for `[innerHTML]`, styles, ids and `data-` marks included. It can't draw
   * outside of its place.
   */
  trusted(markup: string | null | undefined): SafeHtml {
    const cleaned = this.clean(markup);
    return this._sanitizer.bypassSecurityTrustHtml(
      mayGrow.test(cleaned)
        ? `<div style="overflow: clip">${cleaned}<div style="clear: both"></div></div>`
        : cleaned,
    );
  }

  /** The same for markup that lays out a whole screen. It must stand in a box that it cannot leave (`contain: strict`). */
  trustedScreen(markup: string): SafeHtml {
    this._screenPurifier ??= createCleaner([harmlessStyle, layoutStyle]);
    return this._sanitizer.bypassSecurityTrustHtml(this._screenPurifier.sanitize(markup, allowed));
  }

  /** The address for a frame, or null when it is no web page. */
  frameAddress(address: string | null | undefined): SafeResourceUrl | null {
    return address && /^https?:\/\/[^/]/i.test(address)
      ? this._sanitizer.bypassSecurityTrustResourceUrl(address)
      : null;
  }
}

function createCleaner(styles: readonly RegExp[]): DOMPurify {
  const purifier = createPurifier(window);
  purifier.addHook('afterSanitizeAttributes', (element) => {
    if (element instanceof HTMLElement) keepStyles(element.style, styles);
    keepTextClasses(element);
    if (!isOwnPicture(element.getAttribute('src'))) element.removeAttribute('src');
    // A page from outside never takes the application's place.
    if (checkLink(element.getAttribute('href'), '/')?.kind === 'web') {
      element.setAttribute('target', '_blank');
      element.setAttribute('rel', 'noopener noreferrer');
    }
  });
  return purifier;
}

/** A stranger's picture would tell its owner who reads the text, and when. */
function isOwnPicture(address: string | null): boolean {
  if (!address || address.startsWith('data:')) return true;
  const found = checkLink(address, document.baseURI)?.address;
  const { ContentPath, BasePathWithoutJson } = EndpointConfig;
  return ['/', ContentPath, BasePathWithoutJson].some((own) =>
    found?.startsWith(new URL(own, document.baseURI).href),
  );
}

function keepTextClasses(element: Element): void {
  const kept = [...element.classList].filter((name) => textClass.test(name));
  if (kept.length > 0) element.className = kept.join(' ');
  else element.removeAttribute('class');
}

function keepStyles(style: CSSStyleDeclaration, kept: readonly RegExp[]): void {
  for (const name of Array.from(style)) {
    const value = style.getPropertyValue(name);
    const isKept = kept.some((names) => names.test(name));
    const isMoved = name.startsWith('margin') && !/^(auto|[\d.]+[a-z%]*)$/.test(value);
    if (!isKept || isMoved || /url\(|image/i.test(value)) style.removeProperty(name);
  }
}
