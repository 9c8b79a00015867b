/**
 * Finding an element by its role computes its style, for which jsdom checks every rule of the page on the element and
 * its ancestors. That took more than half the time of the screen tests. Nearly all rules have a single class, so this
 * finds them by the element's classes. The result is the same, except for the ring around the focused field.
 */
type Declared = readonly [property: string, value: string, priority: string];

interface Rule {
  position: number;
  selector: string;
  declared: Declared[];
}

const plain = window.getComputedStyle.bind(window);
const SINGLE_CLASS = /^\.([\w-]+)$/;

const declaredIn = (style: CSSStyleDeclaration): Declared[] =>
  Array.from(style, (property) => [property, style.getPropertyValue(property), style.getPropertyPriority(property)]);

let ruleCount = 0;
const byClass = new Map<string, Rule[]>();
/** Rules with any other selector. */
let others: Rule[] = [];

function indexRules(): void {
  byClass.clear();
  others = [];
  let position = 0;
  for (const { cssRules } of document.styleSheets)
    for (const { selectorText: selector, style } of cssRules as unknown as Iterable<CSSStyleRule>) {
      position++;
      if (!selector || !style?.length) continue;
      const name = SINGLE_CLASS.exec(selector)?.[1];
      const rule = { position, selector, declared: declaredIn(style) };
      if (name) byClass.set(name, [...(byClass.get(name) ?? []), rule]);
      else if (isKnown(selector)) others.push(rule);
    }
}

/** Some selectors only work in one browser, and throw an error in others. */
function isKnown(selector: string): boolean {
  try {
    document.body.matches(selector);
    return true;
  } catch {
    return false;
  }
}

/** Attributes that the browser's own rules use. */
const ATTRIBUTES = ['hidden', 'type', 'disabled', 'open', 'contenteditable'];
const bareStyles = new Map<string, Declared[]>();

/** Returns the style of such an element without classes or its own style. */
function bareStyle(element: Element): Declared[] {
  const key = ATTRIBUTES.reduce((text, name) => `${text}|${element.getAttribute(name)}`, element.tagName);
  let style = bareStyles.get(key);
  if (!style) {
    const bare = element.cloneNode(false) as Element;
    bare.removeAttribute('class');
    bare.removeAttribute('style');
    style = declaredIn(plain(bare)).filter(([property]) => property !== 'visibility');
    bareStyles.set(key, style);
  }
  return style;
}

function compute(element: Element): CSSStyleDeclaration {
  const rules = [...element.classList].flatMap((name) => byClass.get(name) ?? []);
  rules.push(...others.filter(({ selector }) => element.matches(selector)));
  rules.sort((one, other) => one.position - other.position);

  const style = new CSSStyleDeclaration();
  // jsdom would write this text again after each property, although it isn't used.
  Object.defineProperty(style, 'cssText', { value: '' });
  for (const [property, value, priority] of [...bareStyle(element), ...rules.flatMap(({ declared }) => declared)])
    style.setProperty(property, value, priority);
  const own = (element as HTMLElement).style;
  if (own) for (const declared of declaredIn(own)) style.setProperty(...declared);
  const around = element.parentElement;
  if (!style.visibility) style.visibility = around ? styleOf(around).visibility : 'visible';
  return style;
}

/** Cleared when something on the page changes. */
let computed = new WeakMap<Element, CSSStyleDeclaration>();
let focused = document.activeElement;
const forget = () => {
  computed = new WeakMap();
};
const changes = new MutationObserver(forget);
changes.observe(document, { subtree: true, childList: true, attributes: true });

function styleOf(element: Element): CSSStyleDeclaration {
  // Changes outside the page aren't reported.
  if (!element.isConnected) return compute(element);
  let style = computed.get(element);
  if (!style) {
    style = compute(element);
    computed.set(element, style);
  }
  return style;
}

window.getComputedStyle = (element, pseudo) => {
  if (pseudo) return plain(element, pseudo);
  let count = 0;
  for (const { cssRules } of document.styleSheets) count += cssRules.length;
  if (count !== ruleCount) {
    ruleCount = count;
    indexRules();
    forget();
  }
  if (changes.takeRecords().length || document.activeElement !== focused) {
    focused = document.activeElement;
    forget();
  }
  return styleOf(element);
};
