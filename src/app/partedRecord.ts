import AsyncStorage from '@react-native-async-storage/async-storage';
import { type KnownParts, namedParts, putTogether, takeApart } from '#/app/recordParts';
import { processError } from '#/services/diagnostics/crashReport';
import { followFiles } from '#/services/platform/movedFiles';

/** Parses a stored text. The parser's message isn't passed on, as it quotes the text, which may hold a token. */
export function parse<Content>(text: string, what: string): Content {
  try {
    return JSON.parse(followFiles(text));
  } catch {
    throw new Error(`${what} is damaged`);
  }
}

/** Whether a key belongs to a part of the record. Parts have the record's key and a number. */
export const isPartOf = (key: string, other: string): boolean => other.startsWith(`${key}#`);

let lastPart = Date.now();

export async function removeKeys(keys: string[]): Promise<void> {
  if (keys.length) await AsyncStorage.multiRemove(keys);
}

/**
 * Removes parts that a write left behind when the app ended. The parts of an unreadable record stay, as they may still
 * be needed.
 */
export async function tidy(records: readonly PartedRecord[]): Promise<void> {
  const read = records.filter(({ parts }) => parts);
  const named = new Set(read.flatMap(({ parts }) => parts ?? []));
  const keys = await AsyncStorage.getAllKeys();
  await removeKeys(keys.filter((other) => !named.has(other) && read.some(({ key }) => isPartOf(key, other))));
}

/** A record on the device with its long lists in separate parts, so that a change only writes the part it affects. */
export class PartedRecord {
  private known?: KnownParts;

  constructor(readonly key: string) {}

  /** The keys of its parts; undefined until the record was read or written. */
  get parts(): string[] | undefined {
    return this.known && [...this.known.values()].flat().map(({ key }) => key);
  }

  /** Returns undefined without a record, and rejects if it can't be read. `open` returns its content. */
  async read(open: (record: unknown) => unknown = (record) => record): Promise<unknown> {
    const text = await AsyncStorage.getItem(this.key);
    if (text === null) return undefined;
    const head = open(parse(text, this.key));
    const texts = new Map(await AsyncStorage.multiGet(namedParts(head)));
    const { content, parts } = putTogether(head, (part) => {
      try {
        return parse<unknown[]>(texts.get(part) ?? '', part);
      } catch (error) {
        // The other lines of the document are still readable.
        processError(error, '本地数据读取异常');
        return undefined;
      }
    });
    this.known = parts;
    return content;
  }

  /**
   * Writes new parts first, then the head that names them, and then removes old parts. If the app ends in between, the
   * record holds the state before or after. `wrap` puts the content into another record.
   */
  async write(content: unknown, wrap: (head: unknown) => unknown = (head) => head): Promise<void> {
    const before = this.parts ?? [];
    const { head, added, parts } = takeApart(content, this.known ?? new Map(), () => {
      lastPart += 1;
      return `${this.key}#${lastPart.toString(36)}`;
    });
    try {
      // Without new parts the head is written synchronously, as a closing browser page doesn't wait.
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
