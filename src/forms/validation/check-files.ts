import { ValidationErrors } from '@angular/forms';
import { FormControlOptions } from '@bank/core/settings/form-control-options';

/** A chosen file with what has been found wrong with it. */
export type UploadFile = File & { Error?: boolean; ErrorMessage?: string | null };

/** Sizes are bytes, extensions in small letters without the point. */
export interface FileLimits {
  MaxFilesSize?: number;
  MaxSingleFileSize?: number;
  AllowedExtensions?: string[];
  ForbiddenExtensions?: string[];
}

const megabytes = (bytes: number): string => `${bytes / 1024 / 1024} МБ`;

/** Marks each file with its fault and reports the first. Limits left out come from the settings. */
export function checkFiles(
  files: readonly UploadFile[],
  limits: FileLimits,
): ValidationErrors | null {
  const total = files.reduce((sum, { size }) => sum + size, 0);
  for (const file of files) {
    file.ErrorMessage = faultOf(file, total, limits);
    file.Error = !!file.ErrorMessage;
  }
  const message = files.find((file) => file.Error)?.ErrorMessage;
  return message ? { fileFormat: { message } } : null;
}

function faultOf(file: File, total: number, limits: FileLimits): string | null {
  const { MaxFilesSize } = limits;
  if (MaxFilesSize && total > MaxFilesSize) {
    return `Размер всех файлов не должен превышать ${megabytes(MaxFilesSize)}`;
  }
  const maxSize = limits.MaxSingleFileSize || FormControlOptions.Instance.MaxFileSize;
  if (maxSize && file.size > maxSize)
    return `Превышен допустимый размер файла ${megabytes(maxSize)}`;
  return hasAcceptedFormat(file, limits) ? null : 'Недопустимый формат';
}

export function hasAcceptedFormat({ name }: File, limits: FileLimits): boolean {
  const extension = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
  const { AllowedExtensions: allowed = [], ForbiddenExtensions: forbidden = [] } = limits;
  if (!allowed.length && !forbidden.length) {
    return !FormControlOptions.Instance.ForbiddenExtensions?.includes(extension);
  }
  return !forbidden.includes(extension) && (!allowed.length || allowed.includes(extension));
}
