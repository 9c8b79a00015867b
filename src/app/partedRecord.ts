import AsyncStorage from '@react-native-async-storage/async-storage';
import { type KnownParts, namedParts, putTogether, takeApart } from '#/app/recordParts';
import { processError } from '#/services/diagnostics/crashReport';
import { followFiles } from '#/services/platform/movedFiles';

/** Parsers quote what they stumble over, and that may be a token: their words go nowhere. */
export function parse<Content>(text: string, what: string): Content {
  try {
    return JSON.parse(followFiles(text));
  } catch {
    throw new Error(`${what} is damaged`);
  }
}

/** Parts of a record lie beside it, under its key and a number. */
export const isPartOf = (key: string, other: string): boolean => other.startsWith(`${key}#`);

let lastPart = Date.now();

export async function removeKeys(keys: string[]): Promise<void> {
  if (keys.length) await AsyncStorage.multiRemove(keys);
}

/**
 * Removes the parts that an app which ended in the middle of a write has left behind. Those of a record that could not be
 * read stay: they may still be of use.
 */
export async function tidy(records: readonly PartedRecord[]): Promise<void> {
  const read = records.filter(({ parts }) => parts);
  const named = new Set(read.flatMap(({ parts }) => parts ?? []));
  const keys = await AsyncStorage.getAllKeys();
  await removeKeys(keys.filter((other) => !named.has(other) && read.some(({ key }) => isPartOf(key, other))));
}

/** A record on the device whose long lists lie in parts of their own, so that a change writes the part it lies in. */
export class PartedRecord {
  private known?: KnownParts;

  constructor(readonly key: string) {}

  /** The keys of its parts; nothing until the record was read or written. */
  get parts(): string[] | undefined {
    return this.known && [...this.known.values()].flat().map(({ key }) => key);
  }

  /** Nothing when there is no record; rejects when there is one that can't be read. `open` takes its content out. */
  async read(open: (record: unknown) => unknown = (record) => record): Promise<unknown> {
    const text = await AsyncStorage.getItem(this.key);
    if (text === null) return undefined;
    const head = open(parse(text, this.key));
    const texts = new Map(await AsyncStorage.multiGet(namedParts(head)));
    const { content, parts } = putTogether(head, (part) => {
      try {
        return parse<unknown[]>(texts.get(part) ?? '', part);
      } catch (error) {
        // The other lines of the document are still good.
        processError(error, '本地数据读取异常');
        return undefined;
      }
    });
    this.known = parts;
    return content;
  }

  /**
   * New parts come first, then the head that names them, then old parts go: an app that ends in between finds the state
   * before or the state after. `wrap` puts something around the content.
   */
  async write(content: unknown, wrap: (head: unknown) => unknown = (head) => head): Promise<void> {
    const before = this.parts ?? [];
    const { head, added, parts } = takeApart(content, this.known ?? new Map(), () => {
      lastPart += 1;
      return `${this.key}#${lastPart.toString(36)}`;
    });
    try {
      // Without new parts the head is written before this returns: a browser page that is left waits for nothing.
      if (added.length) {
        await Promise.all(added.map(({ key, items }) => AsyncStorage.setItem(key, JSON.stringify(items))));
      }
      await AsyncStorage.setItem(this.key, JSON.stringify(wrap(head)));
    } catch (error) {
      await removeKeys(added.map(({ key }) => key)).catch(console.warn);
      throw error;
    }
    this.known = parts;
    const kept = new Set(this.parts);
    await removeKeys(before.filter((key) => !kept.has(key)));
  }

  async remove(): Promise<void> {
    const before = this.parts ?? [];
    this.known = undefined;
    await AsyncStorage.removeItem(this.key);
    await removeKeys(before);
  }
}
