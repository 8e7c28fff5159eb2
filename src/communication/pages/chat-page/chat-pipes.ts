import { Pipe, PipeTransform } from '@angular/core';
import { CHAT_VIDEO_EXTENSIONS } from '../../chat/chat-file-rules';

@Pipe({ name: 'reverse' })
export class ReversePipe implements PipeTransform {
  transform<Item>(list: readonly Item[]): Item[] {
    return [...list].reverse();
  }
}

/** The kind of icon for an extension in lower case. */
@Pipe({ name: 'fileType' })
export class FileTypePipe implements PipeTransform {
  transform(extension: string): 'pdf' | 'doc' | 'video' | 'default' {
    if (extension === 'pdf') return 'pdf';
    if (extension === 'doc' || extension === 'docx') return 'doc';
    return CHAT_VIDEO_EXTENSIONS.includes(extension) ? 'video' : 'default';
  }
}
