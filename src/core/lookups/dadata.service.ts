import { HttpHeaders } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AnonymousRequestService } from '../requests/anonymous-request.service';
import { EndpointConfig } from '../requests/endpoint-config';
import { ContentType } from '../requests/request-types';
import { SettingsLoader } from '../settings/settings-loader';

export type SuggestionKind = 'fio' | 'address' | 'party' | 'bank' | 'email';

export interface SuggestionBound {
  value: string;
}

export interface SuggestionOptions {
  limit?: number;
  locations?: object;
  locationsBoost?: object;
  bounds?: { fromBound?: SuggestionBound; toBound?: SuggestionBound };
}

export interface Suggestions<Details = unknown> {
  suggestions: { value: string; data: Details }[];
}

/** Suggests addresses, organisations, banks and names while the client types. */
@Service()
export class DadataService {
  private readonly _requests = inject(AnonymousRequestService);
  private _apiKey?: string;

  /** Replaces the key of the settings for every later call. */
  setApiKey(key: string): void {
    this._apiKey = key;
  }

  getData<Details = unknown>(
    query: string,
    kind: SuggestionKind = 'address',
    options: SuggestionOptions = {},
  ): Observable<Suggestions<Details>> {
    const { limit, locations, locationsBoost, bounds } = options;
    const body = {
      query,
      count: limit,
      location: locations,
      location_bust: locationsBoost,
      from_bound: bounds?.fromBound,
      to_bound: bounds?.toBound,
    };
    const key = this._apiKey ?? SettingsLoader.Instance.dadataApiKey ?? '';
    const headers = new HttpHeaders({ Accept: 'application/json', Authorization: `Token ${key}` });
    return this._requests
      .post<Suggestions<Details>>(`${EndpointConfig.Suggestions}${kind}`, body, {
        headers,
        contentType: ContentType.JSON,
        isOptional: true,
      })
      .pipe(map(({ Data }) => Data));
  }
}
