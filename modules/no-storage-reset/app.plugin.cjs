const { dirname, join } = require('node:path');
const withPatchedFile = require('../withPatchedFile.cjs');

const PACKAGE = dirname(require.resolve('@react-native-async-storage/async-storage/package.json'));
const DATABASE_FILE = join(
  PACKAGE,
  'android/src/main/java/com/reactnativecommunity/asyncstorage/ReactDatabaseSupplier.java',
);
const IOS_FILE = join(PACKAGE, 'ios/RNCAsyncStorage.mm');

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

/** The line before the value of an unreadable file is forgotten. */
const FORGETTING_BRANCH = '            } else {\n                // file does not exist after all';
const CHECKED_BRANCH = FORGETTING_BRANCH.replace('else {', 'else if (!*errorOut) {');

function keepUnreadableFiles(contents) {
  if (contents.includes(CHECKED_BRANCH)) return contents;
  if (!contents.includes(FORGETTING_BRANCH))
    throw new Error('async-storage reads its files in another way now: look at its RNCAsyncStorage.mm.');
  return contents.replace(FORGETTING_BRANCH, CHECKED_BRANCH);
}

/**
 * Keeps the user's data if async-storage can't read it at the first attempt.
 *
 * Android may be unable to open the database, for example because it is still locked after a quick restart of the app.
 * By default, async-storage then deletes the database. Android itself replaces a damaged database. After 5 seconds of
 * failed attempts, reads and writes fail, but the app doesn't crash. Later reads and writes then make one attempt each,
 * so that the app doesn't wait 5 seconds for every one of them.
 *
 * iPhones store long values in files of their own. By default, async-storage forgets such a value if its file can't be
 * read once.
 */
module.exports = (config) =>
  withPatchedFile(
    withPatchedFile(config, 'android', DATABASE_FILE, retryInsteadOfDeleting),
    'ios',
    IOS_FILE,
    keepUnreadableFiles,
  );
