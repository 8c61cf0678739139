import { createContext, useContext, useEffect, useState, useSyncExternalStore } from 'react';

import { ask } from '../platform/alerts/ask';
import { press } from '../platform/alerts/matter';

/** What leaving a form would take away: what was filled in, or no more than photographs that are on their way. */
export type Loss = 'words' | 'photographs';

interface Hold {
  loss?: Loss;
  /** Until it has an answer people may always leave: what the platform won't have waits for them in the form. */
  isSending: boolean;
  /** People have agreed to lose it. */
  forget: () => void;
  /** The same for a form that goes on: it begins anew. */
  restart: () => void;
}

/**
 * A form, as the page or the sheet around it sees it. Its fields tell them, and not its hook, which often stands in the
 * page whose sheet shows them. The first that shows one holds it: a sheet that helps to fill in a page's form takes nothing
 * along when it closes.
 */
export class HeldForm {
  hold: Hold = { isSending: false, forget: () => {}, restart: () => {} };
  private frame?: FormFrame;

  readonly enter = (frame: FormFrame) => {
    this.frame ??= frame;
    this.frame.forms.add(this);
    this.frame.tell();
  };
  readonly update = (hold: Hold) => {
    this.hold = hold;
    this.frame?.tell();
  };
  readonly leave = () => {
    this.frame?.forms.delete(this);
    this.frame?.tell();
    this.frame = undefined;
  };
}

/** A page or a sheet, with the forms that go when it goes. */
class FormFrame {
  readonly forms = new Set<HeldForm>();
  private readonly listeners = new Set<() => void>();

  readonly subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  readonly tell = () => {
    for (const listener of this.listeners) listener();
  };
  /** One of them is on its way: until that has ended, nobody types into what may close by then. */
  readonly isSending = (): boolean => [...this.forms].some(({ hold }) => hold.isSending);
  readonly loss = (): Loss | undefined => {
    const losses = this.atRest().map(({ loss }) => loss);
    return losses.includes('words') ? 'words' : losses.find(Boolean);
  };
  readonly forget = () => {
    for (const { forget } of this.atRest()) forget();
  };
  readonly restart = () => {
    for (const { restart } of this.atRest()) restart();
  };
  private readonly atRest = () => [...this.forms].map(({ hold }) => hold).filter(({ isSending }) => !isSending);
}

export const FormFrameContext = createContext<FormFrame | undefined>(undefined);

/** For whatever can be left with a form in it: a page, a sheet. */
export function useFormFrame() {
  const [frame] = useState(() => new FormFrame());
  return { frame, loss: useSyncExternalStore(frame.subscribe, frame.loss) };
}

/** Whether a form in the page or the sheet around is being sent. */
export function useFormsSending(): boolean {
  const frame = useContext(FormFrameContext);
  return useSyncExternalStore(frame?.subscribe ?? subscribeToNothing, () => frame?.isSending() ?? false);
}

const subscribeToNothing = () => () => {};

/** Tells the page or the sheet around a field whose form it belongs to. */
export function useHeldForm(form: HeldForm | undefined): void {
  const frame = useContext(FormFrameContext);
  useEffect(() => {
    if (form && frame) form.enter(frame);
  }, [form, frame]);
}

export const askToLose = (loss: Loss): Promise<boolean> =>
  loss === 'words'
    ? ask(press(), '放弃已填写的内容？', '这些内容还没有保存，离开后不会保留。', {
        yes: '放弃',
        no: '继续填写',
        danger: true,
      })
    : ask(press(), '图片还在上传', '现在离开，正在上传的图片不会保留。', { yes: '离开', no: '继续等待', danger: true });
