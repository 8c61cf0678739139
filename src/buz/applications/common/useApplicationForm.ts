import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { pickChangedFields, useForm } from '../../../hooks/useForm';
import { onBackground } from '../../../platform/device/foreground';
import { log } from '../../../platform/log';
import type { ApplicationDrafts, StoredDraft } from '../../../services/applications/applicationDrafts';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import type { RecognitionResult } from './documents/recognizeBusinessLicense';

/** Values that every application form has, besides its own fields. They are stored in the draft under these names. */
export interface ApplicationValues {
  /** Whether the user has accepted the terms on the introduction page. */
  agreed: boolean;
  /** The current step. 0 is the introduction before the first step. */
  step: number;
  /** Name of the legal representative, as recognized on the photo of the licence. */
  ocrLegalPersonName: string;
}

/** A dialog about the draft. `found` opens automatically if there is a draft. The user opens the other two. */
export type DraftDialog = 'found' | 'box' | 'clearConfirm';

interface Options<Values> {
  drafts: ApplicationDrafts;
  empty: Values;
  /** Whether the user has filled in anything, so that a draft is worth saving. */
  hasContent: (values: Values) => boolean;
  restore: (draft: StoredDraft) => Values;
  /** The account's verified name and ID number. They are stored in the draft, but never read from it. */
  accountValues: Record<string, string>;
}

/** Returns whether two forms have the same values. The current step doesn't count. */
const areSameExceptStep = <Values extends ApplicationValues>(one: Values, other: Values) =>
  Object.keys(pickChangedFields(one, other, ['step'])).length === 0;

/** Changes are saved after this pause in typing. */
const SAVE_DELAY_MS = 800;

/**
 * The state of a long application form. Changes are saved as a draft: after a short pause, and at once when the user
 * leaves the screen or the app.
 *
 * Set `lastUserKey` as the `key` of the component that calls this hook: the form and its draft belong to one user.
 */
export function useApplicationForm<Values extends ApplicationValues>({
  drafts,
  empty,
  hasContent,
  restore,
  accountValues,
}: Options<Values>) {
  const { userKey, lastUserKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  // The user who opened this form. It stays the same if another user signs in before the form is unmounted.
  const [owner] = useState(lastUserKey);
  const form = useForm({ kind: 'application', recordId: drafts.key }, empty, { isSavedElsewhere: true });
  const { values } = form;
  const [photoValues, setPhotoValues] = useState<Partial<Values>>({});
  const latestPhotoValues = useRef(photoValues);
  useEffect(() => {
    latestPhotoValues.current = photoValues;
  }, [photoValues]);
  const [hasDraft, setHasDraft] = useState(false);
  /** Whether the draft gets lost when the app closes, because the phone's storage is full. */
  const [isDraftTemporary, setDraftTemporary] = useState(drafts.isStorageFull);
  const [isDraftDecided, setDraftDecided] = useState(false);
  const [draftDialog, setDraftDialog] = useState<DraftDialog>();

  /**
   * The latest values of the user who opened this form. `values` may already belong to another user who has just signed
   * in.
   */
  const latestValues = useRef(values);
  useEffect(() => {
    if (userKey === owner) latestValues.current = values;
  }, [userKey, owner, values]);
  /**
   * The values that were saved last, or that the app filled in. A draft is only saved if the user has changed something
   * since.
   */
  const lastSaved = useRef(values);

  /** Saves the form as a draft. Returns whether the draft is stored permanently. */
  const save = async (): Promise<boolean> => {
    const currentValues = latestValues.current;
    if (!hasContent(currentValues)) return false;
    const savedBefore = lastSaved.current;
    lastSaved.current = currentValues;
    try {
      // Store at least step 1, so that a loaded draft opens the form and not the introduction.
      const content = { ...currentValues, ...accountValues, step: Math.max(1, currentValues.step) };
      const isStored = await drafts.save(owner, content);
      setHasDraft(true);
      setDraftTemporary(!isStored);
      return isStored;
    } catch (error) {
      log.warn('保存草稿失败:', error);
      if (lastSaved.current === currentValues) lastSaved.current = savedBefore;
      return false;
    }
  };

  const saveChanges = useEffectEvent((_changed?: Values) => {
    if (Object.keys(pickChangedFields(lastSaved.current, latestValues.current)).length > 0) void save();
  });
  useEffect(() => {
    const timer = setTimeout(() => saveChanges(values), SAVE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [values]);
  useEffect(() => {
    if (!isScreenVisible) saveChanges();
  }, [isScreenVisible]);
  useEffect(() => onBackground(() => saveChanges()), []);
  useEffect(() => () => saveChanges(), []);

  /**
   * Returns whether the user may have a stored draft. This includes a draft that can't be read at the moment: the user
   * must be asked before new input replaces it.
   */
  const checkForDraft = async (): Promise<boolean> => {
    try {
      const hasStoredDraft = await drafts.has(owner);
      setHasDraft(hasStoredDraft);
      return hasStoredDraft;
    } catch (error) {
      log.warn('加载草稿状态失败:', error);
      setHasDraft(false);
      return true;
    }
  };
  const checkAfterOpening = useEffectEvent(() => void checkForDraft());
  useEffect(() => {
    const timer = setTimeout(() => checkAfterOpening());
    return () => clearTimeout(timer);
  }, []);

  /** Replaces all values of the form. They are saved as a draft only after the next change. */
  const replaceValues = (next: Values) => {
    lastSaved.current = next;
    latestValues.current = next;
    form.reset(next);
    setPhotoValues({});
    setDraftDecided(true);
  };

  const removeDraft = async (): Promise<boolean> => {
    const before = lastSaved.current;
    // Treat the current values as saved, so that a pending save doesn't create the draft again before the user changes
    // something.
    lastSaved.current = latestValues.current;
    try {
      await drafts.remove(owner);
      setHasDraft(false);
      return true;
    } catch (error) {
      log.warn('清空草稿失败:', error);
      lastSaved.current = before;
      return false;
    }
  };

  return {
    ...form,
    /** Returns the current values. Use this after an `await`, because `values` may be outdated then. */
    getLatestValues: () => latestValues.current,
    replaceValues,
    save,
    hasContent: hasContent(values),
    hasDraft,
    isDraftTemporary,
    checkForDraft,
    /** Returns the stored draft, or undefined if there is none. Throws if the draft can't be read. */
    loadDraft: async (): Promise<Values | undefined> => {
      const draft = await drafts.read(owner);
      return draft && restore(draft);
    },
    removeDraft,
    /**
     * Whether the user has decided what to do with the stored draft: load it or start a new form. Reset when the user
     * returns to the menu.
     */
    isDraftDecided,
    setDraftDecided,
    /** Whether the user still has to decide about a stored draft. New input would replace this draft. */
    hasUndecidedDraft: async () => !isDraftDecided && !hasContent(latestValues.current) && (await checkForDraft()),
    draftDialog,
    setDraftDialog,
    /**
     * Empties the form, except for the accepted terms. The stored draft remains until the user fills in something new.
     */
    startOver: () => replaceValues({ ...empty, agreed: latestValues.current.agreed }),
    /** Whether the user has changed nothing since these values were sent. */
    isUnchangedSince: (sent: Values) => areSameExceptStep(latestValues.current, sent),
    /**
     * Empties the form and deletes the draft after a submission, so that nothing is sent twice. If the user has changed
     * the form since, the new values stay.
     */
    clearFormAndDraft: async (sent: Values = latestValues.current) => {
      if (!areSameExceptStep(latestValues.current, sent)) {
        // The user has started over, but hasn't typed anything yet. The stored draft still contains the submitted
        // application, so delete it.
        if (!hasContent(latestValues.current)) await removeDraft();
        return;
      }
      const isSent = (typed: Partial<Values>) => areSameExceptStep({ ...empty, ...typed }, sent);
      replaceValues(empty);
      // The user may have left the form, opened it again and loaded the same values from the draft. Remove those, too.
      form.draft.edit((typed) => (isSent(typed) ? {} : typed));
      await removeDraft();
    },
    /**
     * Adds a photo to the form, recognizes its text, and fills in other fields. Fields that the user has changed since
     * choosing the photo stay as they are.
     *
     * Returns the recognized data or the reason for a failure, or undefined if the photo was removed or replaced in the
     * meantime.
     */
    fillFromPhoto: async (
      fieldName: keyof Values,
      photoUrl: string,
      recognize: () => Promise<RecognitionResult<Partial<Values>>>,
      valuesBefore = latestValues.current,
    ): Promise<RecognitionResult<Partial<Values>> | undefined> => {
      const photoChange = { [fieldName]: photoUrl } as Partial<Values>;
      form.change(photoChange);
      // Update this ref now. The next render also updates it, but the text may be recognized earlier.
      latestValues.current = { ...latestValues.current, ...photoChange };
      const result = await recognize();
      if (latestValues.current[fieldName] !== photoUrl) return undefined;
      const fields = Object.entries(result.fields ?? {}) as [keyof Values, Values[keyof Values]][];
      form.change((currentValues) => {
        if (currentValues[fieldName] !== photoUrl) return {};
        const isUnchanged = ([name, value]: (typeof fields)[number]) =>
          value !== '' && [valuesBefore[name], latestPhotoValues.current[name]].includes(currentValues[name]);
        return Object.fromEntries(fields.filter(isUnchanged)) as Partial<Values>;
      });
      setPhotoValues((old) => ({ ...old, ...result.fields }));
      return result;
    },
    /** Whether the field was filled in from a photo, and the user hasn't changed it since. */
    isFilledFromPhoto: (name: keyof Values): boolean =>
      Boolean(photoValues[name]) && photoValues[name] === values[name],
  };
}

export type ApplicationForm<Values extends ApplicationValues = ApplicationValues> = ReturnType<
  typeof useApplicationForm<Values>
>;
