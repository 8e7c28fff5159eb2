/**
 * Builds the source text shown as markup for the alert samples, plus the filler paragraph they
 * share. The paragraph is kept as separate lines because it is joined in two ways: with spaces for
 * the exported text, and with line breaks inside the markup. The alerts page calls the builder
 * once with false and once with true, and gets the strings back in a fixed order.
 */
const paragraph = [
  'Компактное раскрывающееся уведомление помогает не занимать экран, пока подробности не нужны:',
  'сначала видна только суть, а остальное открывается по нажатию на стрелку. Так удобно рассказывать',
  'об условиях, сроках и редких исключениях, которые важны не каждому. Главное должно быть понятно',
  'из заголовка, даже если клиент его так и не раскроет.',
];

/** The text under the title of the longer samples. */
export const sampleText = paragraph.join(' ');

const product = `
<alert-product [type]="alert.type" [withIcon]="true" [withColumn]="true" [disabledParts]="['Aside']">
    <div class="alert-product__pay-title">Минимальный платеж до 01.05.2020</div>
    <div class="alert-product__pay-amount">600 &#x20BD;</div>
    @if (showMore()) {
        <div class="alert-product__details" animate.enter="soft-height-enter" animate.leave="soft-height-leave">
            <div class="alert-product__details-inner">
                <div class="alert-product__detail-item">
                    <div class="alert-product__detail-title">Просроченный платеж:</div>
                    <div class="alert-product__detail-balance">15 000,00 &#x20BD;</div>
                </div>
                <div class="alert-product__detail-item">
                    <div class="alert-product__detail-title">Штраф:</div>
                    <div class="alert-product__detail-balance">120 &#x20BD;</div>
                </div>
            </div>
        </div>
    }
    <button type="button" class="alert-product__link-toggle-show-details" (click)="showMoreToggle()">
        {{ ShowMoreText }}
    </button>
</alert-product>
`;

/** What a developer writes for each of the six samples of a group. */
export function alertMarkup(inversion: boolean): readonly string[] {
  // The leading space belongs to the value, so it can follow the last attribute directly and leave
  // no stray space when it is empty.
  const last = inversion ? ' [inversion]="true"' : '';
  // Settings must begin with a space too, for the same reason; an empty string adds nothing.
  const short = (settings: string): string => `
<tv-alert [type]="alert.type" [disabledParts]="['Header', 'Aside']"${settings}${last}>
    Информация, пример уведомления
</tv-alert>
`;
  // The element name fills both the opening and the closing tag. The eight spaces in the join line
  // the paragraph up with the text around it.
  const long = (element: string): string => `
<${element} [type]="alert.type" [disabledParts]="['Aside']" [withIcon]="true"${last}>
    <div alert-header>Информация, пример уведомления</div>
    <div>
        Информация. ${paragraph.join('\n        ')}
    </div>
</${element}>
`;
  // The position is the only link between a string and its sample, so a reordering here must be
  // matched wherever the array is read by index.
  return [
    short(''),
    short(' [withIcon]="true"'),
    short(' [withIcon]="true" [withClose]="true"'),
    long('tv-alert'),
    long('tv-alert-accordion'),
    product,
  ];
}
