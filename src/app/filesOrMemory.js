import { holdLock } from '#/services/platform/pageLock';
import { AccessHandlePoolVFS as Files } from '../../node_modules/expo-sqlite/web/wa-sqlite/AccessHandlePoolVFS';
import { FacadeVFS as NoFiles } from '../../node_modules/expo-sqlite/web/wa-sqlite/FacadeVFS';

/** The number of files for the database, its journal and SQLite's temporary data. */
const ENOUGH = 6;
/** How long the previous page may take to release the files, in milliseconds. */
const PATIENCE = 3000;

/** The files of the browser's SQLite. Without them it only opens databases in memory. */
export const AccessHandlePoolVFS = {
  async create(...given) {
    const files = new Files(...given);
    try {
      await holdLock('database', { signal: AbortSignal.timeout(PATIENCE) });
      await files.isReady();
      // A page that was left while it created the files has too few.
      await files.addCapacity(ENOUGH - files.getCapacity());
      return files;
    } catch (error) {
      // Private windows of some browsers have no files, and a full disk can't create any.
      console.warn(error);
      await files.close();
      return new NoFiles(...given);
    }
  },
};
