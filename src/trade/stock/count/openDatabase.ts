import { Platform } from 'react-native';
import { within } from '#/services/platform/within';

export type Value = string | number | null;

/** The functions of SQLite that the catalogue uses, the same on phones, in browsers and in tests. */
export interface Database {
  exec: (statements: string) => Promise<void>;
  all: <Row>(statement: string, values?: Value[]) => Promise<Row[]>;
  close: () => Promise<void>;
}

/** The time limit for opening, as a worker that failed to load never replies. */
const PATIENCE = 10_000;
/** Browsers delete the files of a private window after ten minutes without use. */
const USED_EVERY = 240_000;

/**
 * Opens a database. SQLite runs in its own thread, so it doesn't block the screen. Browsers download it when needed.
 */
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

/** Deletes a closed database with its data. */
export async function deleteDatabase(name: string): Promise<void> {
  const { deleteDatabaseAsync } = await import('expo-sqlite');
  await deleteDatabaseAsync(name);
}
