import { makeAutoObservable } from 'mobx';
import { untrackedContext } from '#/state';

/** The text of one mounted field. */
export class InputFieldState {
  constructor(public text: string) {
    makeAutoObservable(this, { textUntracked: false }, { autoBind: true });
  }

  setText(text: string): void {
    this.text = text;
  }

  get textUntracked(): string {
    return untrackedContext(() => this.text);
  }
}
