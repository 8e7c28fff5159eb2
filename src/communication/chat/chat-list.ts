import { isSameDay } from '@bank/core/dates/calendar';
import { ChatItem, ChatMessage, isMessage } from './chat-items';
import { CHAT_HIDDEN_TEXTS, ChatMessageType, ReceivedMessage } from './chat-records';

type Named = Partial<Pick<ReceivedMessage, 'id' | 'correlationId' | 'creator'>>;

/** The listed message that this one repeats: by its `id`, or the client's own by its `correlationId`. */
export function findDouble(
  list: readonly ChatItem[],
  { id, correlationId }: Named,
): ChatMessage | undefined {
  return list.findLast(
    (item): item is ChatMessage =>
      isMessage(item) &&
      ((id !== undefined && item.id === id) ||
        (item.isVisitorNewMessage && item.correlationId === correlationId)),
  );
}

/** A new list with the batch in its places by time; the same list when nothing was new. */
export function withItems(
  before: readonly ChatItem[],
  batch: readonly ChatItem[],
): readonly ChatItem[] {
  const list = [...before];
  for (const item of batch.filter(isShown)) {
    if (!isMessage(item)) {
      list.push(item);
      continue;
    }
    if (!item.isVisitorNewMessage) {
      // A bot's answer may carry the identifier of what it answers.
      const double = findDouble(list, item.isOwn ? item : { id: item.id });
      if (double) {
        double.settle(false, item.id);
        // The phone's clock may differ from the service's, which dates the answers.
        double.createdAt = item.createdAt;
        continue;
      }
    }
    const last = list.at(-1);
    if (item.isVisitorNewMessage && last && item.createdAt < last.createdAt) {
      item.createdAt = last.createdAt;
    }
    // What has no echo, such as a change of state, counts only behind the last earlier message.
    const earlier = list.findLastIndex(
      (listed) => isMessage(listed) && listed.createdAt <= item.createdAt,
    );
    const place = list.findIndex(
      ({ createdAt }, index) => index > earlier && createdAt > item.createdAt,
    );
    list.splice(place < 0 ? list.length : place, 0, item);
  }
  if (list.length === before.length) return before;
  markDays(list);
  markGroups(list);
  return list;
}

function isShown(item: ChatItem): boolean {
  if (item.type === ChatMessageType.file) return !!item.name;
  return !!item.content && !CHAT_HIDDEN_TEXTS.includes(item.content);
}

function markDays(list: readonly ChatItem[]): void {
  let last: Date | undefined;
  for (const message of list.filter(isMessage)) {
    message.isFirstOfTheDay = !last || !isSameDay(last, message.createdAt);
    last = message.createdAt;
  }
}

function markGroups(list: readonly ChatItem[]): void {
  for (const [index, item] of list.entries()) {
    if (!isMessage(item)) continue;
    item.isFirstOfKind = !continues(list[index - 1], item);
    item.isLastOfKind = !continues(item, list[index + 1]);
  }
}

function continues(earlier?: ChatItem, later?: ChatItem): boolean {
  if (!isMessage(earlier) || !isMessage(later) || later.isFirstOfTheDay) return false;
  return authorOf(earlier) === authorOf(later);
}

function authorOf({ displayedName, creator }: ChatMessage): string {
  return displayedName || creator.type;
}
