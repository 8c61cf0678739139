import type { ApiService } from '../../src/api/ApiService';
import type * as categories from '../../src/api/mall/categories';
import type * as materials from '../../src/api/mall/materials';
import type * as merchantGoods from '../../src/api/mall/merchantGoods';
import type * as merchantMall from '../../src/api/mall/merchantMall';
import type * as shopGoods from '../../src/api/mall/shopGoods';
import type { Reply } from './replies';

/** Everything that the client asks of the platform, by name. */
export type Operations = Omit<ApiService, 'httpClient' | 'request' | 'generateRequestId'> &
  Omit<typeof categories, 'getQualificationTemplateImageUrl'> &
  typeof materials &
  typeof merchantGoods &
  typeof merchantMall &
  typeof shopGoods;

/** What the client expects to hear when it asks for this. */
export type Answer<Name extends keyof Operations> = Reply | Awaited<ReturnType<Operations[Name]>>;
