const load = require('expo/internal/async-require-module.js');

/**
 * Replaces `import()` in the browser, so that later screens wait for the script with their shared modules, but the
 * first screen doesn't. Workers have no page and load all they need themselves.
 */
const complete = new Promise((resolve) => {
  if (typeof document === 'undefined' || document.readyState === 'complete') resolve();
  else {
    document.addEventListener('DOMContentLoaded', resolve);
    window.addEventListener('load', resolve);
  }
});

module.exports = Object.assign((...module) => complete.then(() => load(...module)), load);
