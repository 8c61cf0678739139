import type { ShopMenuItem } from '../../../api/account/shopSettings';
import type { Rows } from '../../../api/core/ApiResult';
import { readRows, readText, type Id } from '../../../api/core/fields';

/**
 * Finds the menu entry of a product. The server sends the same id as a number or as text, so both are compared as text.
 */
export const findMenuEntry = (menu: Rows<ShopMenuItem> | undefined, chosen: Id): ShopMenuItem | undefined =>
  chosen === '' ? undefined : readRows(menu?.list).find(({ id }) => readText(id) === readText(chosen));
