import { log } from '../../platform/log';
import { privateStorage } from '../../platform/storage/privateStorage';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';

const KEY = '@forms:unfinished';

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

const runInOrder = createSerialQueue();
/** Read from the storage only once, because nothing else writes there. */
let cachedForms: StoredForms | undefined;

async function readForms(): Promise<StoredForms> {
  try {
    return JSON.parse((await privateStorage.getItem(KEY)) ?? '{}') as StoredForms;
  } catch (error) {
    log.warn('读取未完成的表单失败:', error);
    return {};
  }
}

async function writeForms(forms: StoredForms): Promise<void> {
  cachedForms = forms;
  try {
    if (Object.keys(forms).length === 0) await privateStorage.removeItem(KEY);
    else await privateStorage.setItem(KEY, JSON.stringify(forms));
  } catch (error) {
    // The forms stay in memory until the app is closed.
    log.warn('保存未完成的表单失败:', error);
  }
}

/** Stores new content for a form, or removes the form if there is none. Returns the previous content. */
const replace = (formKey: string, content = '') =>
  runInOrder(async () => {
    cachedForms ??= await readForms();
    const { [formKey]: previous = '', ...others } = cachedForms;
    if (previous !== content) {
      const all = Object.entries(others);
      const sameKind = all.filter(([each]) => kindOf(each) === kindOf(formKey));
      const kept = all.filter((each) => !sameKind.slice(0, 1 - MAX_FORMS_PER_KIND).includes(each));
      await writeForms(Object.fromEntries(content ? [...kept, [formKey, content]] : kept));
    }
    return previous;
  });

/** Stores forms that were neither sent nor discarded, such as when the app was closed. */
export const unfinishedForms = {
  /** Empty content removes the form. */
  save: (formKey: string, content: string) => replace(formKey, content),
  take: (formKey: string) => replace(formKey),
  clearExceptMessages: () =>
    runInOrder(async () => {
      cachedForms ??= await readForms();
      const messages = Object.entries(cachedForms).filter(([formKey]) => MESSAGE_KINDS.includes(kindOf(formKey)!));
      if (messages.length < Object.keys(cachedForms).length) await writeForms(Object.fromEntries(messages));
    }),
};
