import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { EndpointConfig } from '../requests/endpoint-config';
import { BankInfoModel, BankInfoService } from './bank-info.service';
import { DadataService } from './dadata.service';

const API = 'https://bank.test/api/';
let network: HttpTestingController;

beforeEach(() => {
  EndpointConfig.setOptions({ apiEndpoint: API });
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  network = TestBed.inject(HttpTestingController);
});

afterEach(() => network.verify());

it("asks once for each variant of the bank's contact texts, and keeps them apart", () => {
  const seen: BankInfoModel[] = [];
  const ask = (mobile: boolean) =>
    TestBed.inject(BankInfoService)
      .getBankInfo(mobile)
      .subscribe((info) => seen.push(info));
  [true, true, false].forEach(ask);
  network.expectOne(`${API}resources/StatusDictionary/BankInfo_mobile.json`).flush({ tel: '900' });
  network.expectOne(`${API}resources/StatusDictionary/BankInfo.json`).flush({ tel: '' });
  ask(true);

  expect(seen.map(({ tel }) => tel)).toEqual(['900', '900', null, '900']);
  expect(seen[0].forgotPassword).toEqual({ text: null, title: null, parentText: null });
});

it('asks for suggestions with the key and the options given, and without the session', () => {
  const suggestions = TestBed.inject(DadataService);
  suggestions.setApiKey('abc');
  suggestions.getData('Твер', undefined, { limit: 5, bounds: { toBound: { value: 'region' } } });
  const { request } = network.expectOne('https://bank.test/suggestions/api/4_1/rs/suggest/address');
  expect(request.serializeBody()).toBe('{"query":"Твер","count":5,"to_bound":{"value":"region"}}');
  expect(request.headers.get('Authorization')).toBe('Token abc');
  expect(request.withCredentials).toBe(false);
});
