/*
 * Serves the app's own member levels as the server's configuration, so the two cannot drift apart.
 */
import type { MemberLevelConfig } from '../../src/api/account/membership';
import { memberLevels } from '../../src/services/membership/memberLevels';
import { signedIn, type Platform } from '../core/Platform';
import { ok } from '../core/replies';

export function membership(platform: Platform): void {
  platform.on(
    'GET /user/member/level-config',
    signedIn(() => ok({ levels })),
  );
}

/**
 * Built once at load; `requiredExp` is sent under the name `min_exp`.
 */
const levels = memberLevels.map(({ requiredExp, id, name, level, gradient, icon }): MemberLevelConfig => ({
  min_exp: requiredExp,
  id,
  name,
  level,
  gradient,
  icon,
}));
