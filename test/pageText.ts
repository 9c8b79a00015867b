/** A text without its icons, which are letters of a font of their own. */
export const withoutIcons = (text: string | null): string => (text ?? '').replace(/[\ue000-\uf8ff]/g, '');

const LINES = 40;

const ROLES: Record<string, string> = { BUTTON: 'button', INPUT: 'textbox', TEXTAREA: 'textbox', IMG: 'img' };
/** Elements with these roles are read as a whole. */
const WHOLE = ['button', 'tab', 'heading', 'option', 'radio', 'checkbox', 'switch', 'link', 'img', 'textbox'];

/** Returns the texts, fields and buttons of a page, a line each, to show how far a test has come. */
export function pageText(page: Element | Document): string {
  const lines: string[] = [];
  const read = (element: Element) => {
    const role = element.getAttribute('role') ?? ROLES[element.tagName];
    const { value, placeholder } = element as HTMLInputElement;
    const name = element.getAttribute('aria-label') ?? placeholder ?? '';
    const text = element.textContent?.trim() ?? '';
    if (role && WHOLE.includes(role)) {
      const shown = [name, role === 'textbox' ? `"${value ?? ''}"` : text === name ? '' : text]
        .filter(Boolean)
        .join(' ');
      lines.push(`${role} ${shown}`);
    } else if (element.children.length === 0) {
      if (text) lines.push(text);
    } else {
      if (role === 'dialog' || role === 'alertdialog') lines.push(`${role} ${name}`);
      for (const child of element.children) read(child);
    }
  };
  read('body' in page ? page.body : page);
  const left = lines.length - LINES;
  return [...lines.slice(0, LINES), ...(left > 0 ? [`… and ${left} more`] : [])].map((line) => `  ${line}`).join('\n');
}
