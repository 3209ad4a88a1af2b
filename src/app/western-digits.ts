/**
 * Some Arabic and Persian keyboards type digits of their own, but cards, prices, codes and phone numbers go by the Western
 * ones. Where people write texts, their digits stay.
 */
export function typeWesternDigits(): void {
  const replace = (event: InputEvent) => {
    const { target, data, cancelable } = event;
    if (!data || !cancelable || !(target instanceof HTMLInputElement) || !isForNumbers(target)) return;
    const western = data.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) % 16)).replace('٫', '.');
    if (western === data) return;
    event.preventDefault();
    event.stopPropagation();
    document.execCommand('insertText', false, western); // as if typed: the field's mask, cursor and undo go on as usual
  };
  addEventListener('beforeinput', replace, { capture: true });
}

const isForNumbers = ({ type, inputMode }: HTMLInputElement) =>
  ['tel', 'number'].includes(type) || ['numeric', 'decimal'].includes(inputMode);
