import { Component, type ComponentProps, createRef } from 'react';

interface FieldPlaceProps extends ComponentProps<'div'> {
  /** The fields were asked for: as they appear, they come into sight and take the keyboard. */
  enter: boolean;
}

/** The one that was worked in last. */
let latest: FieldPlace | undefined;

/**
 * Where fields stand. It keeps its place on the screen when a change makes what is above it longer or shorter: a typed
 * value is taken when the pointer is pressed on the next field, which must not move away from under it.
 */
export class FieldPlace extends Component<FieldPlaceProps> {
  readonly #box = createRef<HTMLDivElement>();
  readonly #top = () => this.#box.current?.getBoundingClientRect().top ?? 0;
  readonly #work = () => {
    latest = this;
  };

  override componentDidMount(): void {
    if (!this.props.enter) return;
    this.#box.current?.scrollIntoView({ block: 'nearest' });
    this.#box.current?.querySelector<HTMLElement>('input, textarea, button')?.focus({ preventScroll: true });
  }
  override getSnapshotBeforeUpdate(): number {
    return this.#top();
  }
  override componentDidUpdate(_props: unknown, _state: unknown, before: number): void {
    const moved = latest === this ? this.#top() - before : 0;
    if (moved !== 0) scrollerOf(this.#box.current)?.scrollBy({ top: moved, behavior: 'instant' });
  }
  override render() {
    const { enter: _, ...rest } = this.props;
    // biome-ignore lint/a11y/noStaticElementInteractions: it only notes where the work goes on
    return <div ref={this.#box} onFocus={this.#work} {...rest} />;
  }
}

function scrollerOf(element: Element | null): Element | null {
  let parent = element?.parentElement ?? null;
  while (parent && (parent.scrollHeight <= parent.clientHeight || getComputedStyle(parent).overflowY === 'visible'))
    parent = parent.parentElement;
  return parent;
}
