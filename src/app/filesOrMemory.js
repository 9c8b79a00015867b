import { holdLock } from '#/services/platform/pageLock';
import { AccessHandlePoolVFS as Files } from '../../node_modules/expo-sqlite/web/wa-sqlite/AccessHandlePoolVFS';
import { FacadeVFS as NoFiles } from '../../node_modules/expo-sqlite/web/wa-sqlite/FacadeVFS';

/** For the database, its journal and what SQLite puts aside while it works. */
const ENOUGH = 6;
/** How long the page that had the files before may take to end, in milliseconds. */
const PATIENCE = 3000;

/** The files in which the browser's SQLite keeps databases. Without them it opens none but those in memory. */
export const AccessHandlePoolVFS = {
  async create(...given) {
    const files = new Files(...given);
    try {
      await holdLock('database', { signal: AbortSignal.timeout(PATIENCE) });
      await files.isReady();
      // A page that was left while it made them has too few.
      await files.addCapacity(ENOUGH - files.getCapacity());
      return files;
    } catch (error) {
      // Private windows of some browsers have no files, and a full disk takes no new ones.
      console.warn(error);
      await files.close();
      return new NoFiles(...given);
    }
  },
};
