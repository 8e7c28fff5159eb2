/** "Y" says yes. */
type Flag = string;

export interface PromoRecord {
  /** "OK": the bank has no campaign for this client. */
  response?: string;
  promo_id: string;
  promo_title?: string;
  promo_info?: string;
  promo_image?: string;
  promo_bgcolor?: string;
  promo_button_text?: string;
  promo_button_link_m?: string;
  promo_button_rule_text?: string;
  promo_button_rule_link?: string;
  promo_type?: Flag;
  promo_view_success?: Flag;
  promo_window_fullsize?: Flag;
}

export interface PromoSuccessRecord {
  success_title?: string;
  success_info?: string;
  success_image_link?: string;
  success_bgcolor?: string;
  success_but_text?: string;
  success_fullsize?: Flag;
}

/** What the screen of a campaign, or of its success, shows. */
export interface PromoView {
  /** Both are markup. */
  title?: string;
  info?: string;
  /** A path under the bank's root. */
  image?: string;
  bgColor?: string;
  btnText?: string;
  btnRuleText?: string;
  fullSize: boolean;
}

export interface PromoModel extends PromoView {
  id: string;
  btnLink?: string;
  btnRuleLink?: string;
  /** The main button confirms that the client takes part; otherwise it opens `btnLink`. */
  confirmation: boolean;
  viewSuccess: boolean;
}

export function readPromo(record: PromoRecord | undefined): PromoModel | undefined {
  if (!record?.promo_id || record.response === 'OK') return undefined;
  return {
    id: record.promo_id,
    title: record.promo_title,
    info: record.promo_info,
    image: record.promo_image,
    bgColor: record.promo_bgcolor,
    btnText: record.promo_button_text,
    btnLink: record.promo_button_link_m,
    btnRuleText: record.promo_button_rule_text,
    btnRuleLink: record.promo_button_rule_link,
    confirmation: record.promo_type === 'Y',
    viewSuccess: record.promo_view_success === 'Y',
    fullSize: record.promo_window_fullsize === 'Y',
  };
}

export function readPromoSuccess(record: PromoSuccessRecord): PromoView {
  return {
    title: record.success_title,
    info: record.success_info,
    image: record.success_image_link,
    bgColor: record.success_bgcolor,
    btnText: record.success_but_text,
    fullSize: record.success_fullsize === 'Y',
  };
}
