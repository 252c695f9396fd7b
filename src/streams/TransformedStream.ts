import { Disposers } from '#/base/Disposers';
import { BaseStream } from './BaseStream';

/** Turns each item of its source into none, one or several of its own, and otherwise follows the source. */
export class TransformedStream<Source, T> extends BaseStream<T> {
  constructor(source: BaseStream<Source>, transform: (item: Source, stream: BaseStream<T>) => void) {
    super();
    this.onStart(() => {
      const disposers = new Disposers();
      disposers.add(source.data.subscribe((item) => transform(item, this)));
      disposers.add(source.error.subscribe((error) => this.error.trigger(error)));
      disposers.add(source.end.subscribe(() => this.end.trigger()));
      disposers.add(() => source.close());
      source.start();
      return disposers.disposeAll;
    });
  }
}
