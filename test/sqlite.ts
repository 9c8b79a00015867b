import SQLite from 'better-sqlite3';
import type { Database, Value } from '#/trade/stock/count/openDatabase';

/** Databases by name, each kept until it is closed or its test file ends. */
const databases = new Map<string, SQLite.Database>();

/** Opens the catalogue's database in memory. */
export async function openDatabase(name: string): Promise<Database> {
  const database = databases.get(name) ?? new SQLite(':memory:');
  databases.set(name, database);
  return {
    exec: async (statements) => void database.exec(statements),
    async all<Row>(statement: string, values: Value[] = []) {
      const prepared = database.prepare(statement);
      if (prepared.reader) return prepared.all(...values) as Row[];
      prepared.run(...values);
      return [];
    },
    async close() {
      database.close();
      databases.delete(name);
    },
  };
}

export const deleteDatabase = async (name: string): Promise<void> => void databases.delete(name);
