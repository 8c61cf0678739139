import type { ShopMenuItem } from '../../../api/account/shopSettings';
import type { Rows } from '../../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../../api/core/fields';

/** The entry that an article is bound to. The platform writes the same id as a number here and as text there. */
export const entryOf = (menu: Rows<ShopMenuItem> | undefined, chosen: Id): ShopMenuItem | undefined =>
  chosen === '' ? undefined : readRows(menu?.list).find(({ id }) => readText(id) === readText(chosen));
