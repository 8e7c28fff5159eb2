import { EMPTY, map, Observable, Subscription, switchMap } from 'rxjs';
import { orElse } from '@bank/core/reactive/or-else';
import { SelectItemModel } from '@bank/forms/model/select-item-model';
import {
  StringAutocompleteInputControlModel,
  withoutGroups,
} from '@bank/forms/model/string-autocomplete-input-control-model';

interface Search<Row> {
  find: (query: string) => Observable<Row[]>;
  /** The item keeps its row: names occur twice. */
  itemOf: (row: Row) => SelectItemModel<string>;
  /** What a search has found; a failed one says nothing about what there is. */
  found?: (rows: Row[], query: string, isFailed: boolean) => void;
  /** The client has taken a row, or has entered a text that no row is known for. */
  chosen?: (row: Row | undefined, value: string) => void;
}

/**
 * Looks up what the client types in a field that searches by itself. Only the latest query counts,
 * and every one is answered, or the field would wait for ever.
 */
export function answerQueries<Row>(
  control: StringAutocompleteInputControlModel | null,
  { find, itemOf, found, chosen }: Search<Row>,
): Subscription {
  const listening = new Subscription();
  if (!control) return listening;
  let answered: string | undefined;
  /** A list that somebody else has set answers no query. */
  let offered: SelectItemModel[] | undefined;
  const offer = (items: SelectItemModel[]): void => control.setItems((offered = items));
  listening.add(
    control.onChageQuery
      .pipe(
        switchMap((query) => {
          if (control.items !== offered) answered = undefined;
          if (!query || query === answered) {
            offer([...(control.items ?? [])]);
            return EMPTY;
          }
          return find(withoutGroups(query)).pipe(
            orElse(null),
            map((rows) => ({ rows: rows ?? [], query, isFailed: !rows })),
          );
        }),
      )
      .subscribe(({ rows, query, isFailed }) => {
        answered = isFailed ? undefined : query;
        offer(rows.map((row) => Object.assign(itemOf(row), { RelatedData: row })));
        found?.(rows, query, isFailed);
      }),
  );
  listening.add(
    control.onSelectItem.subscribe(({ RelatedData, Value }) => {
      chosen?.(RelatedData as Row | undefined, Value);
      // Typed faster than it was looked up.
      if (!RelatedData && answered !== Value) control.onChageQuery.next(Value);
    }),
  );
  return listening;
}

/** What a query about territories asks for: one that begins with a number is a code, without its leading zeros. */
export function codeOrTitle(query: string): [code: string | null, title: string | null] {
  const digits = /^\d+/.exec(query)?.[0];
  return digits ? [digits.replace(/^0+(?=\d)/, ''), null] : [null, query];
}
