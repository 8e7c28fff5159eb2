/*
 * Turns the record of update texts, with its snake_case keys, into the model that the update
 * service keeps and the update pages show. Texts and links are copied as they are, the three
 * pictures go through resourcePicture, and each store entry gets the field names used in the rest
 * of the code. The service then searches the stores, while the pages read the headings, texts and
 * pictures.
 */
import { resourcePicture } from '@bank/core/requests/resource-picture';
import { toArrayIfObject } from '@bank/core/utils/object-utils';

interface UpdateMarketRecord {
  name: string;
  package_name: string;
  url: string;
  order: number;
}

export interface UpdateTextsRecord {
  image_suggestion?: string;
  title_suggestion?: string;
  subtitle_suggestion?: string;
  image_reject?: string;
  title_reject?: string;
  subtitle_reject?: string;
  button_title_reject?: string;
  external_instruction_link?: string;
  image_warning?: string;
  title_warning?: string;
  text_warning?: string;
  list_of_markets?: UpdateMarketRecord[];
}

/** An application store that offers the application. */
export interface UpdateMarketModel {
  Name: string;
  /** Of the store's own application. */
  PackageName: string;
  Url: string;
  /** The lowest is preferred. */
  Order: number;
}

/** What the update pages say: titles and texts are markup, pictures values for `background-image`. */
export interface UpdateSuggestionModel {
  ImageSuggestion?: string;
  TitleSuggestion?: string;
  SubtitleSuggestion?: string;
  ImageReject?: string;
  TitleReject?: string;
  SubtitleReject?: string;
  ButtonTitleReject?: string;
  ExternalInstructionLink?: string;
  ImageWarning?: string;
  TitleWarning?: string;
  TextWarning?: string;
  /**
   * Required, unlike the rest, because the service calls find and filter on it unchecked. The
   * sequence carries no meaning: of two installed stores with Order 2 and 1, the service takes the
   * one with 1.
   */
  ListOfMarkets: UpdateMarketModel[];
}

/**
 * Nothing is checked here: a text that the record lacks stays undefined, so readers have to allow
 * for it.
 */
export function updateSuggestion(record: UpdateTextsRecord): UpdateSuggestionModel {
  return {
    ImageSuggestion: resourcePicture(record.image_suggestion),
    TitleSuggestion: record.title_suggestion,
    SubtitleSuggestion: record.subtitle_suggestion,
    ImageReject: resourcePicture(record.image_reject),
    TitleReject: record.title_reject,
    SubtitleReject: record.subtitle_reject,
    ButtonTitleReject: record.button_title_reject,
    ExternalInstructionLink: record.external_instruction_link,
    ImageWarning: resourcePicture(record.image_warning),
    TitleWarning: record.title_warning,
    TextWarning: record.text_warning,
    ListOfMarkets: toArrayIfObject(record.list_of_markets).map((market) => ({
      Name: market.name,
      PackageName: market.package_name,
      Url: market.url,
      Order: market.order,
    })),
  };
}
