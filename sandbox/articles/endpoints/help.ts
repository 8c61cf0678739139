/*
 * Answers help requests from fixed article lists and keeps no state between requests. List
 * endpoints choose a list, let findArticles or toHelpCategories work on it and convert the
 * results, while rules and promotion pages are looked up by key. Only the FAQ endpoints depend on
 * the platform in the query.
 */
import type { HelpPlatform } from '../../../src/api/help/helpCentre';
import type { LocalServer } from '../../core/LocalServer';
import { notFound, ok } from '../../core/replies';
import {
  BUZ_FAQS,
  findArticles,
  LIFE_FAQS,
  PROMOTION_PAGES,
  RULES,
  TALENT_RULES,
  toFaq,
  toHelpCategories,
} from '../articles';

/**
 * Adds the endpoints for FAQs, rules for 达人 (users who recommend shops), and promotion pages. None of them requires
 * signing in.
 */
export function addHelpEndpoints(server: LocalServer): void {
  // A missing or unknown platform falls back to LIFE_FAQS.
  const faqsFor = (side?: string) => ((side as HelpPlatform) === 'buz' ? BUZ_FAQS : LIFE_FAQS);

  server.addEndpoint<'getHelpCategories'>('GET /help/categories', ({ query }) =>
    ok(toHelpCategories(faqsFor(query.platform), query.platform === 'buz')),
  );
  // Both paths share one handler, so listing and searching differ only in the query that
  // findArticles receives.
  for (const path of ['/help/faqs', '/help/search'])
    server.addEndpoint<'getHelpFaqs' | 'searchHelpFaqs'>(`GET ${path}`, ({ query }) =>
      ok(findArticles(faqsFor(query.platform), query).map(toFaq)),
    );

  server.addEndpoint<'getDarenRuleCategories'>('GET /help/daren-rule-categories', () =>
    ok(toHelpCategories(TALENT_RULES)),
  );
  // Rules go out with their `html` renamed to `content`; the other fields are unchanged.
  for (const path of ['/help/daren-rules', '/help/daren-rules/search'])
    server.addEndpoint<'getDarenRules' | 'searchDarenRules'>(`GET ${path}`, ({ query }) =>
      ok(findArticles(TALENT_RULES, query).map(({ html, ...rule }) => ({ ...rule, content: html }))),
    );

  server.addEndpoint<'getHelpRule'>('GET /help/rules/:key', ({ params }) => {
    const rule = RULES[params.key!];
    return rule ? ok(rule) : notFound('规则不存在');
  });

  server.addEndpoint<'getMarketingPromoPage'>('GET /api/public/marketing-promo-pages/:key', ({ params }) => {
    const promotion = PROMOTION_PAGES[params.key!];
    return promotion ? ok(promotion) : notFound('活动已结束或不存在');
  });
}
