const load = require('expo/internal/async-require-module.js');

/**
 * What `import()` becomes in the browser. The first screen doesn't wait for the script with what later screens share,
 * so these wait for it. Workers have no page and bring all they need.
 */
const complete = new Promise((resolve) => {
  if (typeof document === 'undefined' || document.readyState === 'complete') resolve();
  else {
    document.addEventListener('DOMContentLoaded', resolve);
    window.addEventListener('load', resolve);
  }
});

module.exports = Object.assign((...module) => complete.then(() => load(...module)), load);
