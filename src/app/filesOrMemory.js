import { AccessHandlePoolVFS as Files } from '../../node_modules/expo-sqlite/web/wa-sqlite/AccessHandlePoolVFS';
import { MemoryVFS as Memory } from '../../node_modules/expo-sqlite/web/wa-sqlite/MemoryVFS';

const hasFiles = async () => {
  try {
    return !!(await navigator.storage.getDirectory());
  } catch {
    return false;
  }
};

/** Where the browser's SQLite keeps a database. Private windows of some browsers have no files, only memory. */
export const AccessHandlePoolVFS = {
  create: async (...given) => ((await hasFiles()) ? Files : Memory).create(...given),
};
