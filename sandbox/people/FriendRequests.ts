/** 0 pending, 1 accepted, 2 rejected, 3 cancelled */
type Status = 0 | 1 | 2 | 3;

export interface FriendRequest {
  id: number;
  from: string;
  to: string;
  wording: string;
  status: Status;
  at: Date;
}

/** Who asked whom to be friends, answered ones included. */
export class FriendRequests {
  /** Oldest first. */
  readonly all: FriendRequest[] = [];

  /** A second try replaces the first. */
  add(from: string, to: string, wording: string, at = new Date()): FriendRequest {
    this.settle(from, to, 3);
    const request: FriendRequest = { id: 6001 + this.all.length, from, to, wording, status: 0, at };
    this.all.push(request);
    return request;
  }

  pendingTo = (userID: string) => this.all.filter(({ to, status }) => to === userID && status === 0);

  settle(from: string, to: string, status: Status): void {
    for (const request of this.pendingTo(to)) if (request.from === from) request.status = status;
  }
}
