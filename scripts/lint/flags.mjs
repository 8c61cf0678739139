import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const sources = readdirSync('src', { recursive: true })
  .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
  .map((file) => readFileSync(join('src', file), 'utf8'));

const named = (declaration) => sources.flatMap((text) => [...text.matchAll(declaration)].map(([, name]) => name));

/** What the platform alone calls a yes or no. Names that the app has for its own, too, are left to the types. */
const ownNames = new Set([...named(/(\w+)\??: boolean\b/g), ...named(/\bconst (\w+) =/g)]);
const flags = new Set(named(/(\w+)\??: Flag\b/g).filter((name) => !ownNames.has(name)));

/** Whether this decides something, or is drawn, as it came. */
function isTaken(node) {
  const { parent } = node;
  switch (parent.type) {
    case 'ChainExpression':
      return isTaken(parent);
    case 'LogicalExpression':
      return parent.operator === '??' ? isTaken(parent) : true;
    case 'UnaryExpression':
      return parent.operator === '!';
    case 'BinaryExpression':
    case 'JSXExpressionContainer':
      return true;
    case 'IfStatement':
    case 'ConditionalExpression':
      return parent.test === node;
    case 'ArrowFunctionExpression':
      return parent.body === node;
    case 'CallExpression':
      return ['Boolean', 'Number'].includes(parent.callee.name);
    default:
      return false;
  }
}

/** "0" is a yes to JavaScript, and 1 isn't true. */
const read = {
  create: (context) => ({
    Identifier(node) {
      if (!flags.has(node.name)) return;
      const isMember = node.parent.type === 'MemberExpression' && node.parent.property === node;
      if (!isTaken(isMember ? node.parent : node)) return;
      context.report({ node, message: `The platform may write "${node.name}" as 1 or "0", too: read it by readFlag.` });
    },
  }),
};

export default { meta: { name: 'flags' }, rules: { read } };
