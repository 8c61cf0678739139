const { testEnvironment } = require('jest-expo/jest-preset');

// Jest lets go of a worker that has nothing left to test, and complains of one that takes its time to end: until timers of
// the app have run out, lines have closed, and Node.js has cleared away all that was loaded.
if (process.send) process.on('removeListener', (event) => event === 'message' && process.exit());

/** A phone, as Expo has it. */
module.exports = require(testEnvironment);
