export type Value = string | number | null;

/** The little that the catalogue needs of SQLite, on phones, in browsers and in tests alike. */
export interface Database {
  exec: (statements: string) => Promise<void>;
  all: <Row>(statement: string, values?: Value[]) => Promise<Row[]>;
  close: () => Promise<void>;
}

/** SQLite works beside the screen's own thread, so it never stops the screen. Browsers fetch it when it is first needed. */
export async function openDatabase(name: string): Promise<Database> {
  const { openDatabaseAsync } = await import('expo-sqlite');
  const database = await openDatabaseAsync(name);
  return {
    exec: (statements) => database.execAsync(statements),
    all: (statement, values = []) => database.getAllAsync(statement, values),
    close: () => database.closeAsync(),
  };
}
