/*
 * Checks the encryption against a fixed result, and checks that the same text gives a different
 * result each time if no salt is passed.
 */
import { encryptWithPassphrase } from './encryptWithPassphrase';

const TEXT = '{"uid":"u-1","ts":1766000000000,"exp":1766001800000}';
const PASSPHRASE = 'a_test_passphrase_0123456789';

test('encrypts a text in the same format as OpenSSL', () => {
  // Key and IV depend on the salt, so only a fixed one gives a repeatable result.
  const salt = Uint8Array.from(Buffer.from('122badd5e3c56fd2', 'hex'));
  expect(encryptWithPassphrase(TEXT, PASSPHRASE, salt)).toBe(
    'U2FsdGVkX18SK63V48Vv0s4ZA3ILkbb3rJqqo/1pLZ8wJS5n6CxwTFb5zmgsTA+/WWOIsqgVN+hSN2dYR7IfjrAfpYlcx9db0s79/zyL0/M=',
  );
  expect(encryptWithPassphrase(TEXT, PASSPHRASE)).not.toBe(encryptWithPassphrase(TEXT, PASSPHRASE));
});
