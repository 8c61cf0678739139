import { log } from '../../platform/log';
import { privateStorage } from '../../platform/storage/privateStorage';
import { createStoredValue } from '../createStoredValue';

/**
 * The oldest form of a kind is removed when there are more. The limit counts per kind, so that many unsent messages
 * don't remove any other form.
 */
const MAX_FORMS_PER_KIND = 20;

/** The values of each form as JSON, by user, kind and record. The newest form comes last. */
type StoredForms = Record<string, string>;

/** Unsent messages stay stored when the user signs out, and are restored at the next sign-in. */
const MESSAGE_KINDS = ['chat', 'customer service'];

const kindOf = (formKey: string) => (JSON.parse(formKey) as string[])[1];

const stored = createStoredValue<StoredForms>('@forms:unfinished', {}, privateStorage);

const change = (edit: (forms: StoredForms) => StoredForms): Promise<void> =>
  stored.change(edit).catch((error: unknown) => log.warn('保存未完成的表单失败:', error));

/** Forms that the phone couldn't read. The screen shows them empty, which must not delete what is stored. */
const unreadForms = new Set<string>();

/** Stores forms that were neither sent nor discarded, such as when the app was closed. */
export const unfinishedForms = {
  /** Empty content removes the form. */
  save: async (formKey: string, content: string): Promise<void> => {
    if (content) unreadForms.delete(formKey);
    if (unreadForms.has(formKey)) return;
    await change((forms) => {
      const { [formKey]: previous = '', ...others } = forms;
      if (previous === content) return forms;
      const all = Object.entries(others);
      const sameKind = all.filter(([each]) => kindOf(each) === kindOf(formKey));
      const kept = all.filter((each) => !sameKind.slice(0, 1 - MAX_FORMS_PER_KIND).includes(each));
      return Object.fromEntries(content ? [...kept, [formKey, content]] : kept);
    });
  },

  /** Returns an empty text if nothing is stored for this form, or if it can't be read. */
  read: async (formKey: string): Promise<string> => {
    try {
      const forms = await stored.read();
      unreadForms.delete(formKey);
      return forms[formKey] ?? '';
    } catch (error) {
      log.warn('读取未完成的表单失败:', error);
      unreadForms.add(formKey);
      return '';
    }
  },

  clearExceptMessages: (): Promise<void> =>
    change((forms) =>
      Object.fromEntries(Object.entries(forms).filter(([key]) => MESSAGE_KINDS.includes(kindOf(key)!))),
    ),
};
