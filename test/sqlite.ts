/// <reference path="../node_modules/expo-sqlite/web/wa-sqlite/types/index.d.ts" />
import { readFileSync } from 'node:fs';
import * as util from 'node:util';
import type { Database, Value } from '#/trade/stock/count/openDatabase';

const FOLDER = 'node_modules/expo-sqlite/web/wa-sqlite';
const ROW = 100;

/** Starts the SQLite of browsers. It needs classes that jsdom lacks. */
async function start(): Promise<SQLiteAPI> {
  Object.assign(globalThis, { TextDecoder: util.TextDecoder, TextEncoder: util.TextEncoder });
  const load = jest.requireActual<(options: object) => Promise<object>>(`../${FOLDER}/wa-sqlite`);
  const { Factory } = jest.requireActual<{ Factory: (module: object) => SQLiteAPI }>(`../${FOLDER}/sqlite-api`);
  return Factory(await load({ wasmBinary: readFileSync(`${FOLDER}/wa-sqlite.wasm`) }));
}
let started: Promise<SQLiteAPI> | undefined;

/** Databases by name, each kept until it is closed or its test file ends. */
const databases = new Map<string, number>();

/** Opens the catalogue's database in memory. */
export async function openDatabase(name: string): Promise<Database> {
  started ??= start();
  const sqlite = await started;
  const database = databases.get(name) ?? (await sqlite.open_v2(':memory:'));
  databases.set(name, database);
  return {
    exec: async (statements) => void (await sqlite.exec(database, statements)),
    async all<Row>(statement: string, values: Value[] = []) {
      const rows: Row[] = [];
      for await (const prepared of sqlite.statements(database, statement)) {
        sqlite.bind_collection(prepared, values);
        const names = sqlite.column_names(prepared);
        while ((await sqlite.step(prepared)) === ROW) {
          const row = sqlite.row(prepared);
          rows.push(Object.fromEntries(names.map((column, i) => [column, row[i]])) as Row);
        }
      }
      return rows;
    },
    async close() {
      databases.delete(name);
      await sqlite.close(database);
    },
  };
}

export const deleteDatabase = async (name: string): Promise<void> => void databases.delete(name);
