// Checks the dictionaries in src/assets/i18n against each other and against the code that names their keys.
import { readFileSync, readdirSync } from 'node:fs';
import { basename, join } from 'node:path';
import ts from 'typescript';
import { dictionaries } from './dictionaries.mjs';

const FOLDER = 'src/assets/i18n';
const LOOKS_LIKE_KEY = /^[A-Z][A-Z0-9]*(_[A-Za-z0-9()!-]+)+$/;
/** Functions that look their first argument up. */
const SHOWS_TEXT = /(translate\.(instant|get)|\.(say|tell|confirmAlert))$/;

/** Look like keys, but are names in local storage or kinds of banners. */
const NOT_TEXTS = [
  'BUSINESS_SHARED_BY_QRCODE',
  'BUY_ONE_GET_ONE_FREE',
  'KITCHEN_BILLING_METHOD',
  'KITCHEN_REMOVE_ERROR',
  'NEW_MESSAGE',
  'SHARED_BUSINESS_KEY',
  'SHARED_OFFER_KEY',
  'SHOPPING_CART_CHECKOUT_ERROR',
  'SHOPPING_CART_DELIVERY_QUOTE_ERROR',
  'SHOPPING_CART_LAST_USED_ADDRESS',
  'SHOPPING_CART_LAST_USED_PAYMENT_METHOD',
];
/** Shown as they are written. */
const WITHOUT_ENTRY = ['Change Status', 'Settings'];

const { en, ...others } = dictionaries;
const { texts, codes, literals } = readCode();
const differences = Object.entries(others).flatMap(([code, dictionary]) => comparedTo(code, dictionary));
const problems = [...differences, ...missing(), ...unused()];
if (problems.length) {
  console.error(`${problems.join('\n')}\n\nThe texts are in ${FOLDER}: each key in all files, keys in order.`);
  process.exit(1);
}

function comparedTo(code, dictionary) {
  // Days have English names only, so the other languages leave them out.
  const names = (text) => new Set(text.replace('{dayName}', '').match(/\{[^{}]*\}/g));
  const placeholders = (text) => [...names(text)].sort().join(' ');
  return [
    ...Object.keys(en)
      .filter((key) => !(key in dictionary))
      .map((key) => `${key}: add the text to ${code}.json`),
    ...Object.keys(dictionary)
      .filter((key) => !(key in en))
      .map((key) => `${key}: add the text to en.json`),
    ...Object.keys(en)
      .filter((key) => key in dictionary && placeholders(en[key]) !== placeholders(dictionary[key]))
      .map((key) => `${key}: ${code}.json needs the same placeholders as en.json: ${placeholders(en[key]) || 'none'}`),
  ];
}

function missing() {
  const isText = ([key]) => !(key in en) && !codes.has(key) && ![...NOT_TEXTS, ...WITHOUT_ENTRY].includes(key);
  return [...texts]
    .filter(isText)
    .map(
      ([key, file]) => `${key}: named in ${file}, add its text (if it is none, add it to NOT_TEXTS in check-texts.mjs)`,
    );
}

/** Keys in lower case are words of the server; others may be put together from a beginning like "MENU_STYLE_". */
function unused() {
  const beginnings = [...literals].filter((literal) => /^[A-Z_]+_$/.test(literal));
  const values = new Set([...literals].map((literal) => literal.toUpperCase()));
  return Object.keys(en)
    .filter((key) => key !== key.toLowerCase() && !literals.has(key) && !values.has(key))
    .filter((key) => !beginnings.some((beginning) => key.startsWith(beginning)))
    .map((key) => `${key}: no code shows this text, remove it from all files`);
}

/** `texts`: what must be keys, with the file that says so; `codes`: words that the program compares or sends. */
function readCode() {
  const found = { texts: new Map(), codes: new Set(), literals: new Set() };
  const files = readdirSync('src', { recursive: true }).filter((file) => /(?<!\.spec)\.(ts|html)$/.test(file));
  for (const file of files) {
    const text = readFileSync(join('src', file), 'utf8');
    if (file.endsWith('.html')) readTemplate(text, basename(file), found);
    else readSource(ts.createSourceFile(file, text, ts.ScriptTarget.Latest, true), basename(file), found);
  }
  return found;
}

function readSource(node, file, found) {
  const isTemplate = ts.isStringLiteralLike(node) && /<\w/.test(node.text);
  if (isTemplate) readTemplate(node.text, file, found);
  else if (ts.isTemplateHead(node)) found.literals.add(node.text);
  else if (ts.isStringLiteralLike(node)) {
    found.literals.add(node.text);
    if (isCode(node)) found.codes.add(node.text);
    else if (LOOKS_LIKE_KEY.test(node.text) || isLookedUp(node)) found.texts.set(node.text, file);
  }
  ts.forEachChild(node, (child) => readSource(child, file, found));
}

function isLookedUp({ parent }) {
  return ts.isCallExpression(parent) && SHOWS_TEXT.test(parent.expression.getText());
}

function isCode(node) {
  const { parent } = node;
  if (ts.isBinaryExpression(parent)) return /^[!=]==$/.test(parent.operatorToken.getText());
  if (ts.isPropertyAssignment(parent)) {
    const isInConstObject = ts.isAsExpression(parent.parent.parent);
    return isInConstObject || /^(action|data|identifier|status|for)$/.test(parent.name.getText());
  }
  if (ts.isVariableDeclaration(parent)) return parent.name.getText() === node.text;
  if (ts.isCallExpression(parent)) return /(Item|getTasksFor)$/.test(parent.expression.getText());
  return ts.isLiteralTypeNode(parent) || ts.isCaseClause(parent) || ts.isThrowStatement(parent);
}

function readTemplate(text, file, { texts, codes, literals }) {
  // Quotes stand inside quotes: look at each one.
  for (const [, , literal] of text.matchAll(/(?=(["'])((?:(?!\1).)+)\1)/g)) {
    literals.add(literal);
    if (LOOKS_LIKE_KEY.test(literal)) texts.set(literal, file);
  }
  for (const [, literal] of text.matchAll(/'([^']+)'\)? \| translate/g)) texts.set(literal, file);
  for (const [, literal] of text.matchAll(/ pageHead="([^"]+)"/g)) texts.set(literal, file);
  for (const [, literal] of text.matchAll(/[!=]== '([^']+)'/g)) codes.add(literal);
}
