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

/** All friend requests, including answered ones. */
export class FriendRequests {
  /** Sorted by date, oldest first. */
  readonly all: FriendRequest[] = [];

  /** Adds a request. It replaces an unanswered one between the same users. */
  add(from: string, to: string, wording: string, at = new Date()): FriendRequest {
    this.setStatus(from, to, 3);
    const request: FriendRequest = { id: 6001 + this.all.length, from, to, wording, status: 0, at };
    this.all.push(request);
    return request;
  }

  pendingTo = (userID: string) => this.all.filter(({ to, status }) => to === userID && status === 0);

  setStatus(from: string, to: string, status: Status): void {
    for (const request of this.pendingTo(to)) if (request.from === from) request.status = status;
  }
}
