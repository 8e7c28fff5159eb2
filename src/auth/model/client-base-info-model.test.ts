/*
 * Checks what the model derives from a client record: three spellings of one birthday must give
 * one title and one moment, and an absent part of the name must still keep its place.
 */
import { ClientBaseInfoModel } from './client-base-info-model';

describe('the client as the bank knows them', () => {
  it.each([
    ['1990-05-14', '14.05.1990 г.', '1990-05-14T00:00:00.000Z'],
    ['1990-05-14T00:00:00+12:00', '14.05.1990 г.', '1990-05-14T00:00:00.000Z'],
    ['14.05.1990', '14.05.1990 г.', '1990-05-14T00:00:00.000Z'],
    ['', '', undefined],
  ])('was born on the day that was sent: %s', (birthday, title, moment) => {
    const info = new ClientBaseInfoModel({ birthday });

    expect(info.birthdayTitle).toBe(title);
    // The model holds null for an empty birthday, and `?.` turns that into the `undefined` of the
    // last row.
    expect(info.birthday?.toISOString()).toBe(moment);
  });

  it('has a full name in which a missing part leaves its blank', () => {
    const client = { surname: 'ОРЛОВА', name: 'анна-МАРИЯ' };
    expect(new ClientBaseInfoModel(client).fio).toBe('Орлова Анна-Мария ');
  });
});
