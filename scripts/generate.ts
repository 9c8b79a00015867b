/** Writes all generated files: `npm run generate`. With --check it only reports whether they are up to date. */
import './screens';
import './messages';
