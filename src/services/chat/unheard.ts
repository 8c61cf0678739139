import { keepList, takeOverList } from '../keptList';

/** What somebody did with messages on this phone, and the chat service has yet to hear. */
export type Deed =
  | { kind: 'deleted'; message: string }
  /** `message` was the last one then. */
  | { kind: 'read'; message: string; conversationID: string };

/** The phone keeps such deeds for their person until they have arrived. */
export class Unheard {
  private person = '';
  private deeds: Deed[] = [];
  /** Also those that have arrived: a page of the history may have left before. */
  private readonly deleted = new Set<string>();

  /** Comes before the first look at somebody's messages. */
  async recall(person: string): Promise<void> {
    if (person === this.person) return;
    const deeds = await takeOverList<Deed>(keyOf(person));
    this.person = person;
    this.deeds = deeds;
    this.deleted.clear();
    for (const { kind, message } of deeds) if (kind === 'deleted') this.deleted.add(message);
  }

  isDeleted = (message: string): boolean => this.deleted.has(message);

  all<Kind extends Deed['kind']>(wanted: Kind): (Deed & { kind: Kind })[] {
    return this.deeds.filter((deed): deed is Deed & { kind: Kind } => deed.kind === wanted);
  }

  add(deed: Deed): void {
    if (!this.person) return;
    if (deed.kind === 'deleted') this.deleted.add(deed.message);
    const isOlder = (each: Deed) =>
      each.kind === 'read' && deed.kind === 'read' && each.conversationID === deed.conversationID;
    this.keep([...this.deeds.filter((each) => !isOlder(each)), deed]);
  }

  drop = (deed: Deed): void => this.keep(this.deeds.filter((each) => each !== deed));

  private keep(deeds: Deed[]): void {
    this.deeds = deeds;
    void keepList(keyOf(this.person), deeds);
  }
}

const keyOf = (person: string) => `@chat_unheard:${person}`;
