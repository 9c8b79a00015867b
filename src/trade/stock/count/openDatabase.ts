import { Platform } from 'react-native';
import { within } from '#/services/platform/within';

export type Value = string | number | null;

/** The little that the catalogue needs of SQLite, on phones, in browsers and in tests alike. */
export interface Database {
  exec: (statements: string) => Promise<void>;
  all: <Row>(statement: string, values?: Value[]) => Promise<Row[]>;
  close: () => Promise<void>;
}

/** A worker that doesn't load, or has died, never answers. */
const PATIENCE = 10_000;
/** Browsers drop the files of a private window that nothing has used for ten minutes. */
const USED_EVERY = 240_000;

/** SQLite works beside the screen's own thread, so it never stops the screen. Browsers fetch it when it is first needed. */
export async function openDatabase(name: string): Promise<Database> {
  const { openDatabaseAsync } = await import('expo-sqlite');
  const database = await within(PATIENCE, openDatabaseAsync(name), 'The database does not open');
  if (Platform.OS === 'web')
    setInterval(() => database.execAsync('SELECT 1 FROM sqlite_master').catch(() => {}), USED_EVERY);
  return {
    exec: (statements) => database.execAsync(statements),
    all: (statement, values = []) => database.getAllAsync(statement, values),
    close: () => database.closeAsync(),
  };
}

/** Removes a database that nothing has open, with all that it holds. */
export async function deleteDatabase(name: string): Promise<void> {
  const { deleteDatabaseAsync } = await import('expo-sqlite');
  await deleteDatabaseAsync(name);
}
