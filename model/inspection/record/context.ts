// What an inspection says about its item as a whole, by the inputs that its standard asks for.
import type { InputDef, StandardDef, Values } from '../check/standardDef.ts';

type Asked = Pick<StandardDef, 'context'>;

export const defaultContext = ({ context }: Asked): Values =>
  Object.fromEntries(context.flatMap(({ id, def }) => (def === undefined ? [] : [[id, def]])));

const isNumber = (text: string) => /^\d/.test(text);

/**
 * A choice that the standard does not offer would switch its checks off, or judge the item by another face. A size or
 * pressure class stays, a number among numbers: the checks then say that the tables end before it.
 */
const isKnown = ({ kind, options = [] }: InputDef, value: string): boolean =>
  kind !== 'select' ||
  options.some(({ id }) => id === value) ||
  (isNumber(value) && options.some(({ id }) => isNumber(id)));

/**
 * The context for another standard: its defaults, and of what was entered all that still applies. `before`: what the item
 * had under other standards, the latest last.
 */
export function contextFor(standard: Asked, entered: Values, ...before: Values[]): Values {
  const applying = (values: Values): Values =>
    Object.fromEntries(
      standard.context.flatMap((input) => {
        const value = Object.hasOwn(values, input.id) ? values[input.id] : undefined;
        return value !== undefined && isKnown(input, value) ? [[input.id, value]] : [];
      }),
    );
  return Object.assign(defaultContext(standard), ...before.map(applying), applying(entered));
}
