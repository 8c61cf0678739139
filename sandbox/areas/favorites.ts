/*
 * Keeps the favorites of each person in memory, under the uuid of the profile. Adding and removing
 * store a new list, and the listing filters it before cutting out a page.
 */
import type { FavoriteRecord } from '../../src/api/account/favorites';
import { signedIn, type Platform } from '../core/Platform';
import { ok, page } from '../core/replies';

/** Shops and videos that people marked, newest first. */
export function favorites(platform: Platform): void {
  const kept = new Map<string, FavoriteRecord[]>();
  let lastId = 0;
  const of = (uuid: string) => kept.get(uuid) ?? [];

  platform.on(
    'GET /user/favorites',
    signedIn(({ person, query }) => {
      const fitting = of(person.profile.uuid).filter(
        ({ item_type }) => query.item_type === 'all' || item_type === query.item_type,
      );
      return ok(page(fitting, query));
    }),
  );

  platform.on(
    'POST /user/favorites',
    signedIn(({ person, body }) => {
      // The id comes after the body, so it replaces any id that was sent.
      const record: FavoriteRecord = { ...body, id: (lastId += 1) };
      // Putting the new record in front keeps the list newest first without sorting.
      kept.set(person.profile.uuid, [record, ...of(person.profile.uuid)]);
      return ok(record);
    }),
  );

  platform.on(
    'DELETE /user/favorites/:id',
    signedIn(({ person, params }) => {
      // Touches the person's own list only; an unknown id changes nothing and still succeeds.
      kept.set(
        person.profile.uuid,
        of(person.profile.uuid).filter(({ id }) => String(id) !== params.id),
      );
      return ok(null);
    }),
  );
}
