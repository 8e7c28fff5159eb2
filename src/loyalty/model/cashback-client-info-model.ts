export interface CashbackClientInfoRecord {
  service_config?: { is_available_service?: boolean; message_dismiss_service?: string[] | string };
  convert_config?: { is_convert_available?: boolean; reject_convert_message?: string };
}

/** The client's standing in the loyalty programme. */
export interface CashbackClientInfoModel {
  IsValidClient: boolean;
  RejectedReasons: string[];
  /** Whether bonuses may become roubles. Both are absent for a client who takes no part. */
  IsAvalibleTransferFeatures?: boolean;
  RejectConvertMessage?: string;
}

export const UnavailableStanding: CashbackClientInfoModel = {
  IsValidClient: false,
  RejectedReasons: ['Сервис временно не доступен. Попробуйте позже'],
};

/** Fails for a record that lacks one of its halves. */
export function readStanding(record: CashbackClientInfoRecord = {}): CashbackClientInfoModel {
  const { service_config: service, convert_config: convert } = record;
  if (!service || !convert) throw new Error('The standing is incomplete');
  const RejectedReasons = [service.message_dismiss_service ?? []].flat();
  if (service.is_available_service !== true) return { IsValidClient: false, RejectedReasons };
  return {
    IsValidClient: true,
    RejectedReasons,
    IsAvalibleTransferFeatures: convert.is_convert_available === true,
    RejectConvertMessage: convert.reject_convert_message ?? '',
  };
}
