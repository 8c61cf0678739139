import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { findChangedFields, useForm } from '../../../hooks/useForm';
import { onBackground } from '../../../platform/device/foreground';
import { log } from '../../../platform/log';
import type { ApplicationDrafts, StoredDraft } from '../../../services/applications/applicationDrafts';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import type { Reading } from './papers/readBusinessLicense';

/** What both applications hold beside their own fields. It all stands in the draft, under the same names. */
export interface ApplicationValues {
  /** To the terms, on the page before the form. */
  agreed: boolean;
  /** 0 is the page that explains what follows. */
  step: number;
  /** As the licence names its legal representative. */
  ocrLegalPersonName: string;
}

/** `found` is asked by the app itself, the others on a press. */
export type DraftQuestion = 'found' | 'box' | 'clearConfirm';

interface Options<Values> {
  drafts: ApplicationDrafts;
  empty: Values;
  /** Whether it is worth keeping. */
  hasContent: (values: Values) => boolean;
  restore: (draft: StoredDraft) => Values;
  /** The account's own name and ID number, which stand in the draft and are never taken from it. */
  account: Record<string, string>;
  /** The account's ID number, as far as it is known: old drafts say by it whose they are. */
  idCard?: string;
}

/** Apart from the step that people are on. */
const areSame = <Values extends ApplicationValues>(one: Values, other: Values) =>
  Object.keys(findChangedFields(one, other, ['step'])).length === 0;

/** After the last change; nobody waits for it. */
const PAUSE_MS = 800;

/**
 * A long application that nobody fills in twice: whatever is changed is stored, at once when the screen is left, goes
 * out of sight or closes. Give the screen `lastUserKey` as its key: the form and its draft belong to one person.
 */
export function useApplicationForm<Values extends ApplicationValues>({
  drafts,
  empty,
  hasContent,
  restore,
  account,
  idCard,
}: Options<Values>) {
  const { userKey, lastUserKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  // Stays the same when somebody else has signed in before this form has closed.
  const [owner] = useState(lastUserKey);
  const applicant = { userKey: owner, idCard };
  const form = useForm({ kind: 'application', recordId: drafts.key }, empty, { isSavedElsewhere: true });
  const { values } = form;
  const [told, setTold] = useState<Partial<Values>>({});
  const latestTold = useRef(told);
  useEffect(() => {
    latestTold.current = told;
  }, [told]);
  const [hasDraft, setHasDraft] = useState(false);
  /** The phone is full: the draft ends with this run of the app. */
  const [isDraftShortLived, setShortLived] = useState(drafts.isPhoneFull);
  const [isDraftSettled, settleDraft] = useState(false);
  const [draftQuestion, askAboutDraft] = useState<DraftQuestion>();

  /** What its person has filled in. The next one may be there before this form has closed. */
  const latest = useRef(values);
  useEffect(() => {
    if (userKey === owner) latest.current = values;
  }, [userKey, owner, values]);
  /** As it was stored last, or filled in by the app: only what people change after that is worth a draft. */
  const kept = useRef(values);
  /** What the draft is known to hold. Nothing where a new one takes its place. */
  const stored = useRef<Partial<Values> | undefined>(empty);

  /** Tells whether all that was filled in is safe now. */
  const save = async (): Promise<boolean> => {
    const present = latest.current;
    if (!hasContent(present)) return false;
    const before = kept.current;
    kept.current = present;
    try {
      // Whoever loads it goes on in the form, also when they left by the page before it.
      const content = { ...present, ...account, step: Math.max(1, present.step) };
      const isStored = await drafts.save(
        applicant,
        content,
        stored.current && findChangedFields(stored.current, content),
      );
      stored.current = content;
      setHasDraft(true);
      setShortLived(!isStored);
      return isStored;
    } catch (error) {
      log.warn('保存草稿失败:', error);
      if (kept.current === present) kept.current = before;
      return false;
    }
  };

  const saveChanges = useEffectEvent((_changed?: Values) => {
    if (Object.keys(findChangedFields(kept.current, latest.current)).length > 0) void save();
  });
  useEffect(() => {
    const timer = setTimeout(() => saveChanges(values), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [values]);
  useEffect(() => {
    if (!isScreenVisible) saveChanges();
  }, [isScreenVisible]);
  useEffect(() => onBackground(() => saveChanges()), []);
  useEffect(() => () => saveChanges(), []);

  const lookForDraft = async (): Promise<boolean> => {
    const isThere = await drafts.has(applicant).catch((error: unknown) => {
      log.warn('加载草稿状态失败:', error);
      return false;
    });
    setHasDraft(isThere);
    return isThere;
  };
  const lookAgain = useEffectEvent((_idCard?: string) => void lookForDraft());
  useEffect(() => {
    const timer = setTimeout(() => lookAgain(idCard));
    return () => clearTimeout(timer);
  }, [idCard]);

  /** Replaces all that is filled in. It becomes a draft with the next change. */
  const refill = (next: Values) => {
    // Another window may begin with the same, and be the first to store it.
    if (stored.current === empty) stored.current = next;
    kept.current = next;
    latest.current = next;
    form.reset(next);
    setTold({});
    settleDraft(true);
  };

  const removeDraft = async (): Promise<boolean> => {
    const before = kept.current;
    // Nor is what was typed just before stored after it: the next change makes a new draft.
    kept.current = latest.current;
    try {
      await drafts.remove(applicant);
      setHasDraft(false);
      return true;
    } catch (error) {
      log.warn('清空草稿失败:', error);
      kept.current = before;
      return false;
    }
  };

  return {
    ...form,
    /** For work that took a while: what stands there now. */
    present: () => latest.current,
    refill,
    save,
    hasContent: hasContent(values),
    hasDraft,
    isDraftShortLived,
    lookForDraft,
    /** Fails when there is one that can't be read. */
    readDraft: async (): Promise<Values | undefined> => {
      const draft = await drafts.read(applicant);
      if (!draft) {
        stored.current = empty;
        return undefined;
      }
      const restored = restore(draft);
      // What was restored otherwise than it stands there is to be written, too.
      stored.current = { ...restored, ...draft };
      return restored;
    },
    removeDraft,
    /** People have said what becomes of a draft that was found, until they come from the menu again. */
    isDraftSettled,
    settleDraft,
    /** Whether a draft still waits for that: whatever was filled in now would take its place. */
    hasUnsettledDraft: async () => !isDraftSettled && !hasContent(latest.current) && (await lookForDraft()),
    /** What people are asked about it. */
    draftQuestion,
    askAboutDraft,
    /** A new form; the draft stays until something else is stored. Nobody agrees to the same terms twice. */
    startOver: () => {
      stored.current = undefined;
      refill({ ...empty, agreed: latest.current.agreed });
    },
    /** Whether people have filled in nothing else since these values were sent. */
    isStill: (sent: Values) => areSame(latest.current, sent),
    /** It was sent: nothing of it may be sent again. */
    finish: async (sent: Values = latest.current) => {
      if (!areSame(latest.current, sent)) {
        // Whoever has begun anew since, and written nothing yet, would be offered it as a draft.
        if (!hasContent(latest.current)) await removeDraft();
        return;
      }
      const isSent = (typed: Partial<Values>) => areSame({ ...empty, ...typed }, sent);
      refill(empty);
      // Whoever left meanwhile may have come back, and loaded the same from its draft.
      form.draft.edit((typed) => (isSent(typed) ? {} : typed));
      await removeDraft();
    },
    /**
     * Puts a photograph into the form, reads it, and fills in what it tells: only while it still is there, and never
     * over what people have changed since they chose it. Tells why it could not be read; nothing when nobody needs to
     * know any more.
     */
    readPhoto: async (
      place: keyof Values,
      address: string,
      read: () => Promise<Reading<Partial<Values>>>,
      before = latest.current,
    ): Promise<Reading<Partial<Values>> | undefined> => {
      const photograph = { [place]: address } as Partial<Values>;
      form.change(photograph);
      // It may be read before it is drawn.
      latest.current = { ...latest.current, ...photograph };
      const reading = await read();
      if (latest.current[place] !== address) return undefined;
      const fields = Object.entries(reading.fields ?? {}) as [keyof Values, Values[keyof Values]][];
      form.change((present) => {
        if (present[place] !== address) return {};
        const isWanted = ([name, value]: (typeof fields)[number]) =>
          value !== '' && [before[name], latestTold.current[name]].includes(present[name]);
        return Object.fromEntries(fields.filter(isWanted)) as Partial<Values>;
      });
      setTold((old) => ({ ...old, ...reading.fields }));
      return reading;
    },
    /** A photograph has told it, and nobody has changed it since. */
    isRead: (name: keyof Values): boolean => Boolean(told[name]) && told[name] === values[name],
  };
}

export type ApplicationForm<Values extends ApplicationValues = ApplicationValues> = ReturnType<
  typeof useApplicationForm<Values>
>;
