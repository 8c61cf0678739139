/*
 * Serves an agreement by its key without a sign-in, and answers an unknown key with not found.
 */
import { PRIVACY_POLICY } from '../agreements/privacyPolicy';
import { USER_AGREEMENT } from '../agreements/userAgreement';
import type { Platform } from '../core/Platform';
import { notFound, ok } from '../core/replies';

/**
 * A `Map` finds its own entries only; a plain object would also find inherited names such as
 * `constructor`.
 */
const AGREEMENTS = new Map(Object.entries({ user_agreement: USER_AGREEMENT, privacy_policy: PRIVACY_POLICY }));

/** What people agree to, as the app shows it. */
export function agreements(platform: Platform): void {
  platform.on('GET /help/agreements/:key', ({ params }) => {
    const agreement = AGREEMENTS.get(params.key!);
    return agreement ? ok(agreement) : notFound('协议不存在');
  });
}
