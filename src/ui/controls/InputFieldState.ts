/*
 * Keeps a string observable in MobX; `setText` is bound to its instance, so it can be passed on as
 * a bare callback.
 */
import { makeAutoObservable } from 'mobx';
import { untrackedContext } from '#/state';

/** The text of one field. */
export class InputFieldState {
  constructor(public text: string) {
    makeAutoObservable(this, { textUntracked: false }, { autoBind: true });
  }

  setText(text: string): void {
    this.text = text;
  }

  get isEmpty(): boolean {
    return this.text === '';
  }

  get textUntracked(): string {
    return untrackedContext(() => this.text);
  }
}
