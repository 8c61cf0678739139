const { testEnvironment } = require('jest-expo/jest-preset');

// Jest lets go of a worker that has nothing left to test, and complains of one that takes its time to end: until timers of
// the app have run out, lines have closed, and Node.js has cleared away all that was loaded.
// Even an exit would clear away first, so it is cut short: all has been told by then.
if (process.send) process.on('removeListener', (event) => event === 'message' && process.kill(process.pid, 'SIGKILL'));

/** A phone, as Expo has it. */
module.exports = require(testEnvironment);
