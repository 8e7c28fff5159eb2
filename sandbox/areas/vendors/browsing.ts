import type { Area } from '../../calls/area.ts';
import type { Call } from '../../calls/call.ts';
import { json, readResult } from '../../calls/replies.ts';
import { Refusal } from '../../refusals.ts';
import { drawn, nameOf, symbolPath } from '../pictures.ts';
import { findVendor, groups, vendors } from './catalogue.ts';
import { colourOf, groupRecord, listRecord, requisitesOf, wholeRecord } from './records.ts';
import { idOf, type Vendor } from './vendor.ts';

/** The bank books every payment of the vendor-payments service under it. */
export const VENDOR_ACCOUNT = '26727';

const notFound = () => json({ Error: '2', Message: 'Получатель не найден' });

const plain = (text: string) => text.toLowerCase().replaceAll('ё', 'е').trim();

function offered(call: Call): Vendor[] {
  const region = call.text('regionId');
  return vendors.filter(({ regions }) => !region || !regions || regions.includes(region));
}

/** A symbol in a circle: a vendor's white on its colour, a group's in its colour on a tint. */
function emblem(symbol: string, colour: string, isGroup: boolean): string {
  const shape = `<path d="${symbolPath(`${symbol}-fill`)}"/>`;
  const circle = `<circle cx="24" cy="24" r="24" fill="${colour}" opacity="${isGroup ? 0.12 : 1}"/>`;
  const mark = `<g transform="translate(11 37) scale(.02708)" fill="${isGroup ? colour : '#fff'}">${shape}</g>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48">${circle}${mark}</svg>`;
}

/** The catalogue of the vendor-payments service. */
export const vendorBrowsing: Area = {
  paths: {
    'POST /lyv-vendrix/vendor-groups': (call) => {
      const within = groups.filter(
        ({ parent }) => (parent ? idOf(parent) : '') === call.text('groupId'),
      );
      return json({ VendorGroupList: within.map(groupRecord) });
    },

    'POST /lyv-vendrix/vendor-group-data': (call) => {
      const group = groups.find(({ code }) => idOf(code) === call.text('Id'));
      return group ? json(groupRecord(group)) : notFound();
    },

    'POST /lyv-vendrix/vendors': (call) => {
      const within = offered(call).filter(({ group }) => idOf(group) === call.text('groupId'));
      return json({ VendorList: within.map(listRecord) });
    },

    'POST /lyv-vendrix/vendor-data': (call) => {
      const vendor = findVendor(call.text('Id'));
      return vendor ? json(wholeRecord(vendor)) : notFound();
    },

    /** By every word of the query, or by the tax number. Without `version` it is for a template, which takes no form in steps. */
    'POST /lyv-vendrix/vendor-search': (call) => {
      const Query = call.text('SearchQuery').trim();
      const found = offered(call).filter((vendor) => {
        const known = plain(`${vendor.name} ${vendor.words ?? ''}`);
        const words = plain(Query).split(/\s+/);
        const isIt = words.every((word) => known.includes(word));
        const isUsable = call.fields['version'] !== undefined || !vendor.steps;
        return Query && isUsable && (isIt || requisitesOf(vendor).INN === Query);
      });
      return json({ Query, VendorList: found.map(listRecord) });
    },

    'GET /lyv-vendrix/icons/*': (call) => {
      const group = groups.find(({ code }) => code === nameOf(call));
      if (group) return drawn(emblem(group.symbol, group.colour, true));
      const vendor = findVendor(idOf(nameOf(call)));
      return vendor && drawn(emblem(vendor.symbol, colourOf(vendor), false));
    },
  },

  actions: {
    /** The bank's own directory knows the whole service as one vendor. */
    'models/vendors server/getVendorData': (call) => {
      if (call.text('VendorAccount') !== VENDOR_ACCOUNT) {
        throw new Refusal('Vendor.NotFound', 'Получатель не найден');
      }
      const titles = Object.entries({ VENDOR_NAME: 'Получатель', ACCOUNT: 'Лицевой счёт' });
      return readResult({
        Title: 'Оплата услуг',
        VendorAttributes: titles.map(([Name, Title], Order) => ({
          Pid: { Name },
          Properties: { Title, Hint: '', Order },
        })),
      });
    },
  },
};
