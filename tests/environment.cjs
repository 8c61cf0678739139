const { testEnvironment } = require('jest-expo/jest-preset');

// Node.js clears away all that a worker's tests have loaded before it ends, which takes longer than Jest waits for it.
if (process.send) process.once('exit', () => process.exit());

/** A phone, as Expo has it. */
module.exports = require(testEnvironment);
