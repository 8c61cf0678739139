const { dirname, join } = require('node:path');
const withPatchedFile = require('../withPatchedFile.cjs');

const DATABASE_FILE = join(
  dirname(require.resolve('@react-native-async-storage/async-storage/package.json')),
  'android/src/main/java/com/reactnativecommunity/asyncstorage/ReactDatabaseSupplier.java',
);

const DELAY_FIELD = '  private static final int SLEEP_TIME_MS = 30;\n';
const START_FIELD = '  private long failingSinceMs = 0;\n';

/** Matches the loop that tries twice to open the database, and deletes it before the second attempt. */
const DELETING_LOOP =
  / {4}\/\/ Sometimes retrieving the database fails\.[\s\S]*?\n {10}deleteDatabase\(\);\n[\s\S]*?\n {6}throw lastSQLiteException;\n {4}\}\n/;
const RETRYING_LOOP = `\
    while (true) {
      try {
        mDb = getWritableDatabase();
        failingSinceMs = 0;
        break;
      } catch (SQLiteException e) {
        long nowMs = android.os.SystemClock.uptimeMillis();
        if (failingSinceMs == 0) failingSinceMs = nowMs;
        if (nowMs - failingSinceMs > 5000) return false;
        android.os.SystemClock.sleep(250);
      }
    }
`;

function retryInsteadOfDeleting(contents) {
  if (contents.includes(START_FIELD) && contents.includes(RETRYING_LOOP)) return contents;
  if (!contents.includes(DELAY_FIELD) || !DELETING_LOOP.test(contents))
    throw new Error('async-storage opens its database in another way now: look at its ReactDatabaseSupplier.java.');
  return contents.replace(DELAY_FIELD, START_FIELD).replace(DELETING_LOOP, RETRYING_LOOP);
}

/**
 * Keeps the user's data if Android can't open the database of async-storage at the first attempt, for example because
 * it is still locked after a quick restart of the app. By default, async-storage then deletes the database. Android
 * itself replaces a damaged database.
 *
 * After 5 seconds of failed attempts, reads and writes fail, but the app doesn't crash. Later reads and writes then make
 * one attempt each, so that the app doesn't wait 5 seconds for every one of them.
 */
module.exports = (config) => withPatchedFile(config, 'android', DATABASE_FILE, retryInsteadOfDeleting);
