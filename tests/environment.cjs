const { testEnvironment } = require('jest-expo/jest-preset');

// After its last test, a Jest worker may take long to end: the app's timers are still running, connections are open,
// and Node.js frees its memory. Jest would complain. ¶ Kill the worker instead, because it has already sent all
// results. `process.exit` would free the memory first.
if (process.send) process.on('removeListener', (event) => event === 'message' && process.kill(process.pid, 'SIGKILL'));

/** The environment of Expo's Jest preset. */
module.exports = require(testEnvironment);
