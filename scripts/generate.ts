/** Everything that is made from the code: `npm run generate`. With --check it only tells whether it is up to date. */
import './screens';
import './messages';
