import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { EndpointConfig } from '../requests/endpoint-config';
import { MarkupCleaner } from './markup-cleaner';

describe('MarkupCleaner', () => {
  it.each([
    ['plain text', 'Сумма < 100 & кешбэк', 'Сумма &lt; 100 &amp; кешбэк'],
    ['text marks and breaks', '<b>Да</b><br>нет', '<b>Да</b><br>нет'],
    [
      'classes, ids and marks for taps',
      '<span class="hint-phone-number" id="rules" data-action="loyalty-rules" data-link="/faq">8 800</span>',
      '<span class="hint-phone-number" id="rules" data-action="loyalty-rules" data-link="/faq">8 800</span>',
    ],
    [
      'links to a call and to a page of ours',
      '<a href="tel:+78000000000">1</a><a href="/cabinet">2</a>',
    ],
    ['pictures', '<img src="static/card.svg" alt="Карта">'],
    ['pictures of the bank', '<img src="https://bank.example/api/resources/card.svg">'],
    [
      'pictures of others, which would learn who reads the text',
      '<img src="https://a.example/1.png"><img src="//a.example/1.png"><img src="/\\a.example/1.png">',
      '<img><img><img>',
    ],
    [
      'links that only look like an address of ours',
      '<a href="https:a.example">1</a><a href="m3u:a">2</a>',
      '<a>1</a><a>2</a>',
    ],
    ['scripts', 'a<script>steal()</script>b', 'ab'],
    ['event attributes', '<img src="x" onerror="steal()">', '<img src="x">'],
    ['script links', '<a href="java&#10;script:steal()">1</a>', '<a>1</a>'],
    ['frames and forms', '<iframe src="https://a.example"></iframe><form><input></form>1', '1'],
    [
      'styles that cover the page or load something',
      '<p style="color: red; position: fixed; inset: 0; background-color: url(https://a.example)">1</p>',
      '<p style="color: red;">1</p>',
    ],
    [
      'margins that pull a text over others',
      '<p style="margin: -900px 0px 8px">1</p>',
      '<p style="margin-right: 0px; margin-bottom: 8px; margin-left: 0px;">1</p>',
    ],
    [
      'pages from outside, in a window of their own',
      '<a href="https://a.example">1</a>',
      '<a href="https://a.example" target="_blank" rel="noopener noreferrer">1</a>',
    ],
    [
      'the same without their scheme',
      '<a href="//a.example">1</a>',
      '<a href="//a.example" target="_blank" rel="noopener noreferrer">1</a>',
    ],
  ])('%s', (_, markup, cleaned = markup) => {
    const api = EndpointConfig.BasePathWithoutJson;
    EndpointConfig.setOptions({ apiEndpoint: 'https://bank.example/api/' });
    onTestFinished(() => EndpointConfig.setOptions({ apiEndpoint: api }));
    expect(TestBed.inject(MarkupCleaner).clean(markup)).toBe(cleaned);
  });

  it.each([
    ['<span style="padding: 400px">1</span>', true],
    [`${'<big>'.repeat(30)}█`, true],
    ['<b>1</b><br><a href="tel:1">2</a>', false],
  ])('clips %s, which may lie over its neighbours: %s', (markup, isClipped) => {
    const trusted = TestBed.inject(MarkupCleaner).trusted(markup);
    const shown = TestBed.inject(DomSanitizer).sanitize(SecurityContext.HTML, trusted);
    expect(shown?.startsWith('<div style="overflow: clip">')).toBe(isClipped);
  });

  it.each([
    ['https://bank.example/rates', true],
    ['javascript:steal()', false],
    ['data:text/html,<script>steal()</script>', false],
    ['/cabinet', false],
    [undefined, false],
  ])('lets a frame show %s: %s', (address, shown) => {
    expect(TestBed.inject(MarkupCleaner).frameAddress(address) !== null).toBe(shown);
  });
});
