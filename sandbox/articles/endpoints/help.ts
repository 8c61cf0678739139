import type { HelpPlatform } from '../../../src/api/help/helpCentre';
import type { Platform } from '../../core/Platform';
import { notFound, ok } from '../../core/replies';
import { asFaq, BUZ_FAQS, categoriesOf, find, LIFE_FAQS, PROMOTIONS, RULES, TALENT_RULES } from '../articles';

/** Questions and their answers, rules, and the pages that banners open. Everybody may read them. */
export function help(platform: Platform): void {
  const faqsFor = (side?: string) => ((side as HelpPlatform) === 'buz' ? BUZ_FAQS : LIFE_FAQS);

  platform.on<'getHelpCategories'>('GET /help/categories', ({ query }) =>
    ok(categoriesOf(faqsFor(query.platform), query.platform === 'buz')),
  );
  for (const path of ['/help/faqs', '/help/search'])
    platform.on<'getHelpFaqs' | 'searchHelpFaqs'>(`GET ${path}`, ({ query }) =>
      ok(find(faqsFor(query.platform), query).map(asFaq)),
    );

  platform.on<'getDarenRuleCategories'>('GET /help/daren-rule-categories', () => ok(categoriesOf(TALENT_RULES)));
  for (const path of ['/help/daren-rules', '/help/daren-rules/search'])
    platform.on<'getDarenRules' | 'searchDarenRules'>(`GET ${path}`, ({ query }) =>
      ok(find(TALENT_RULES, query).map(({ html, ...rule }) => ({ ...rule, content: html }))),
    );

  platform.on<'getHelpRule'>('GET /help/rules/:key', ({ params }) => {
    const rule = RULES[params.key!];
    return rule ? ok(rule) : notFound('规则不存在');
  });

  platform.on<'getMarketingPromoPage'>('GET /api/public/marketing-promo-pages/:key', ({ params }) => {
    const promotion = PROMOTIONS[params.key!];
    return promotion ? ok(promotion) : notFound('活动已结束或不存在');
  });
}
