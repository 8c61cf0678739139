import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const sources = readdirSync('src', { recursive: true })
  .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
  .map((file) => readFileSync(join('src', file), 'utf8'));

const named = (declaration) => sources.flatMap((text) => [...text.matchAll(declaration)].map(([, name]) => name));

/**
 * Names that the app also uses for its own values. This rule can't tell them from the server's yes/no fields, so it
 * leaves them to the type checker.
 */
const ownNames = new Set([...named(/(\w+)\??: boolean\b/g), ...named(/\bconst (\w+) =/g)]);
const flags = new Set(named(/(\w+)\??: Flag\b/g).filter((name) => !ownNames.has(name)));

/** Whether this expression is used as a boolean, or rendered, without conversion. */
function isReadAsBoolean(node) {
  const { parent } = node;
  switch (parent.type) {
    case 'ChainExpression':
      return isReadAsBoolean(parent);
    case 'LogicalExpression':
      return parent.operator === '??' ? isReadAsBoolean(parent) : true;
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

/**
 * Reports yes/no fields of the server that are read without `readFlag`: JavaScript takes "0" for true, and 1 is not
 * equal to true.
 */
const readFlag = {
  create: (context) => ({
    Identifier(node) {
      if (!flags.has(node.name)) return;
      const isMember = node.parent.type === 'MemberExpression' && node.parent.property === node;
      if (!isReadAsBoolean(isMember ? node.parent : node)) return;
      context.report({
        node,
        message: `The server may send "${node.name}" as 1 or "0": read the field with readFlag.`,
      });
    },
  }),
};

export default { meta: { name: 'flags' }, rules: { readFlag } };
