const { testEnvironment } = require('jest-expo/jest-preset');

// After its last test, a Jest worker may take long to end, and Jest would complain: the app's timers are still running,
// connections are open, and Node.js frees its memory. Kill the worker instead, because it has already sent all results.
// `process.exit` would free the memory first.
if (process.send) process.on('removeListener', (event) => event === 'message' && process.kill(process.pid, 'SIGKILL'));

module.exports = require(testEnvironment);
