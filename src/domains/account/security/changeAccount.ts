import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import type { Matter } from '../../../platform/alerts/matter';
import { readProfile } from '../../../services/session/userProfile';
import type { Deed, Tell } from '../../../services/settle/deed';
import { digestOf } from '../../../services/settle/digestOf';
import { settle } from '../../../services/settle/settle';

interface Change<T, Value, Proof> extends Pick<
  Deed<T, unknown, Value, Proof>,
  'kind' | 'content' | 'along' | 'called' | 'send' | 'failed'
> {
  /** What stands there once it was done. */
  content: Value;
  /** The part of the profile that tells whether it was. */
  shownBy: keyof UserProfile;
}

/** Changes what the account is reached by. When no answer comes, the profile tells what is true. */
export const changeAccount = <T, Value extends string | boolean, Proof, Told>(
  { shownBy, ...change }: Change<T, Value, Proof>,
  tell: Tell<T, Told>,
  pressed: Matter,
): Promise<Told> =>
  settle(
    {
      ...change,
      of: shownBy,
      clue: digestOf(wordsOf(change.content)),
      where: '账户安全',
      next: 'version',
      trace: async ({ of, clue }) => {
        const { data, ...answer } = await apiService.getUserProfile();
        return { ...answer, data: digestOf(wordsOf(data && readProfile(data)[of])) === clue };
      },
    },
    tell,
    pressed,
  );

const wordsOf = (value: unknown) => String(value).trim().toLowerCase();
