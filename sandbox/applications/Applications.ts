import type { Person } from '../core/people';

export type Role = 'merchant' | 'agent';

/** Somebody asks to open a shop, or to look after a region. */
export interface Application {
  id: number;
  role: Role;
  person: Person;
  /** The shop's or the company's name. */
  name: string;
  status: 'pending' | 'approved' | 'rejected';
  at: Date;
  reviewedAt?: Date;
  reason?: string;
  /** What the form held. */
  form: object;
}

export class Applications {
  /** Oldest first. */
  readonly all: Application[] = [];
  private readonly listeners: ((application: Application) => void)[] = [];

  add(application: Omit<Application, 'id' | 'status'>): Application {
    const added: Application = { ...application, id: 4101 + this.all.length, status: 'pending' };
    this.all.push(added);
    return added;
  }

  /** The newest first. */
  of = (person: Person, role: Role) =>
    this.all.filter((each) => each.person === person && each.role === role).toReversed();

  isOpenOrApproved = (person: Person, role: Role) => this.of(person, role).some(({ status }) => status !== 'rejected');

  /** Approved without a reason against it. */
  review(application: Application | undefined, reason?: string, at = new Date()): void {
    if (application?.status !== 'pending') return;
    Object.assign(application, { status: reason ? 'rejected' : 'approved', reason, reviewedAt: at });
    if (!reason) application.person[application.role === 'merchant' ? 'isMerchant' : 'isAgent'] = true;
    for (const listener of this.listeners) listener(application);
  }

  onReview(listener: (application: Application) => void): void {
    this.listeners.push(listener);
  }
}
