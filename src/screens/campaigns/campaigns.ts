import { apiService } from '../../api/ApiService';
import { loadTalentCatalogActiveCutOne, loadTalentCatalogActiveGroupBuy } from '../../services/campaigns/activeOrders';

/** What the two kinds of campaign do alike, each in its own way. */
export const CAMPAIGNS = {
  groupBuy: {
    variant: 'groupBuy',
    name: '拼团',
    accent: 'coral',
    listProducts: apiService.getTalentGroupBuyProducts,
    listOwn: apiService.getMyTalentGroupBuyOrders,
    create: apiService.createTalentGroupBuyOrder,
    loadActive: loadTalentCatalogActiveGroupBuy,
    idleHint: '未参加 · 可立即发起',
  },
  cutOne: {
    variant: 'cutOne',
    name: '砍一刀',
    accent: 'rose',
    listProducts: apiService.getTalentCutOneProducts,
    listOwn: apiService.getMyTalentCutOneOrders,
    create: apiService.createTalentCutOneOrder,
    loadActive: loadTalentCatalogActiveCutOne,
    idleHint: '未发起 · 可立即砍一刀',
  },
} as const;

export type Campaign = (typeof CAMPAIGNS)[keyof typeof CAMPAIGNS];
