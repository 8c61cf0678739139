import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { settle, type Deed } from '../../../services/settle/settle';

interface Change<T> extends Pick<Deed<T>, 'what' | 'send' | 'failed'> {
  /** The part of the profile that tells whether it was done. */
  shownBy: keyof UserProfile;
  /** What stands there once it was. */
  becomes: string | boolean;
}

/** Changes what the account is reached by. When no answer comes, the profile tells what is true. */
export const changeAccount = <T>({ shownBy, becomes, ...change }: Change<T>) =>
  settle({
    ...change,
    where: '账户安全',
    trace: async () => {
      const { data, ...answer } = await apiService.getUserProfile();
      return { ...answer, data: wordsOf(data?.[shownBy] ?? false) === wordsOf(becomes) || undefined };
    },
  });

const wordsOf = (value: unknown) => String(value).trim().toLowerCase();
