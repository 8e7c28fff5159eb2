/*
 * Checks the upload field through its model and through drops on the drawn control. Files pass the
 * limits set in the options, join the list and leave a message on each refused entry as well as an
 * error on the form control. `draw` gives every test its own model and screen. Joining takes time,
 * and meanwhile the control counts as invalid, so tests look at it both before and after awaiting
 * a drop.
 */
import { TestScreen } from '@bank/forms/testing/test-screen';
import {
  UploadFilesControlModel,
  UploadFilesControlModelOptions,
} from '../../model/upload-files-control-model';
import { FileUploaderControl } from './file-uploader-control';

const MB = 1024 * 1024;
/**
 * Carries just a name, a size and a fixed time, so 99 MB cost no memory, and two calls with the
 * same name and size stand for the same file.
 */
const file = (name: string, size = 1): File => ({ name, size, lastModified: 1 }) as File;

async function draw(options: UploadFilesControlModelOptions = {}) {
  const model = new UploadFilesControlModel('Files', options);
  const screen = await TestScreen.draw(FileUploaderControl, { model });
  // The event is sent at once and the wait is returned, so a caller that doesn't await it yet can
  // look at the state in between.
  const drop = (...files: File[]): Promise<void> => {
    const event = Object.assign(new Event('drop'), { dataTransfer: { files } });
    screen.all('.uploader__inner')[0].dispatchEvent(event);
    return screen.pass();
  };
  return { model, screen, drop, names: () => screen.texts('.upload-item__name') };
}

describe('files of a form', () => {
  const format = 'Недопустимый формат';
  const total = 'Размер всех файлов не должен превышать 1 МБ';

  // One message is expected per file, in order. Extensions ignore case, and the last one decides:
  // "a.pdf.exe" is an exe. Limits are inclusive: MB - 1 and 1 together make exactly 1 MB and pass,
  // while one byte more marks both files.
  it.each<[UploadFilesControlModelOptions, File[], (string | null)[]]>([
    [{}, [file('a.exe', 99 * MB)], [null]],
    [{ allowedExtensions: ['pdf'] }, [file('SCAN.PDF'), file('a.pdf.exe')], [null, format]],
    [{ forbiddenExtensions: ['exe'] }, [file('a.exe'), file('a.txt')], [format, null]],
    [
      { maxSingleFileSize: 1.5 * MB },
      [file('a', 1.5 * MB), file('b', 1.5 * MB + 1)],
      [null, 'Превышен допустимый размер файла 1.5 МБ'],
    ],
    [{ maxFilesSize: MB }, [file('a', MB - 1), file('b')], [null, null]],
    [{ maxFilesSize: MB }, [file('a', MB), file('b')], [total, total]],
  ])('are checked against %j, also when the form checks anew', (options, files, messages) => {
    const model = new UploadFilesControlModel('Files', options);
    model.setFiles(files);
    // Checking again and applying the options again must neither lose nor change the messages.
    model.Control.updateValueAndValidity();
    model.updateOptions();
    expect(model.CurrentValue.map(({ ErrorMessage }) => ErrorMessage)).toEqual(messages);
    // The error carries the first message, whichever limit it came from. Without one, both sides
    // are undefined.
    expect(model.errors?.['fileFormat'].message).toBe(messages.find(Boolean));
  });

  it('follow a limit that is set later', async () => {
    const { model, screen, drop } = await draw();
    await drop(file('a.txt'));
    model.replaceOptions({ allowedExtensions: ['pdf'] });
    await screen.pass();
    expect(screen.texts('.upload-item__error-text')).toEqual([format]);
  });

  it('are the same by name, size and time; the newest stand first', async () => {
    const { drop, names } = await draw();
    await drop(file('image.jpg', 1));
    await drop(file('image.jpg', 1), file('image.jpg', 2), file('abcdefghijklmnopqrstuvwxyz.pdf'));
    // The repeated file of size 1 is left out; the two new ones go before the old one in the order
    // of their drop. Of the long name 25 letters stay, then dots and the extension.
    expect(names()).toEqual(['image.jpg', 'abcdefghijklmnopqrstuvwxy...pdf', 'image.jpg']);
  });

  it('are one in a single field, however many are dropped', async () => {
    const { drop, names } = await draw({ isMultiple: false });
    await drop(file('old'));
    await drop(file('first'), file('second'));
    expect(names()).toEqual(['first']);
  });

  it('are waited for by the form, which has others already', async () => {
    const { model, drop } = await draw();
    model.setFiles([file('first')]);
    const isJoined = drop(file('second'));
    expect(model.Control.valid).toBe(false);
    await isJoined;
    expect([model.Control.valid, model.CurrentValue.length]).toEqual([true, 2]);
  });

  it('are waited for also when another one is deleted meanwhile', async () => {
    const { model, screen, drop } = await draw();
    await drop(file('first'));
    const isJoined = drop(file('second'));
    // The second file hasn't joined yet, so this button belongs to the first. Deleting it empties
    // the value but must not end the wait.
    screen.all('.upload-item__delete')[0].click();
    expect([model.Control.valid, model.CurrentValue]).toEqual([false, []]);
    await isJoined;
    expect([model.Control.valid, model.CurrentValue.length]).toEqual([true, 1]);
  });

  it('do not open in place of the page when they miss the field', async () => {
    await draw();
    // True when the page has prevented the browser's default. The event starts at the body,
    // outside the field, and dragged text must be left alone.
    const isKept = (type: string): boolean => {
      const dragOver = new Event('dragover', { bubbles: true, cancelable: true });
      Object.assign(dragOver, { dataTransfer: { types: [type] } });
      return !document.body.dispatchEvent(dragOver);
    };
    expect([isKept('Files'), isKept('text/plain')]).toEqual([true, false]);
  });

  it('stay as they are while read-only, and follow what the form does', async () => {
    const { model, screen, drop, names } = await draw({ readonly: true });
    // Each way of emptying gets a freshly filled field. `setFiles` works despite the lock, the
    // drop doesn't.
    for (const empty of [() => model.resetValue(), () => model.OnCancelUpload.next()]) {
      model.setFiles([file('kept')]);
      await drop(file('dropped'));
      expect(names()).toEqual(['kept']);
      expect(screen.all('.upload-item__delete, .upload-list__cancel')).toEqual([]);
      empty();
      await screen.pass();
      expect([names(), model.CurrentValue]).toEqual([[], []]);
    }
  });
});
