/*
 * Turns a service definition into an object of callable methods. The types derive each signature
 * from the definition's message types and stream flags, while `createServiceApi` builds the
 * matching functions at run time and hands each call's path, types and freshly obtained client to
 * one of three request makers of the base. The flags are read in both places, so the two choices
 * have to change together.
 */
import type { DeepPartial } from '#/base/message';
import type { BaseStream } from '#/streams/BaseStream';
import type { GrpcApiBase } from './GrpcApiBase';
import type { GrpcWebWrapper, MessageType } from './GrpcWebWrapper';
import type { BidiStreamHandle } from './streamHandles';

interface MethodDefinition {
  readonly name: string;
  readonly requestType: MessageType<unknown>;
  readonly requestStream: boolean;
  readonly responseType: MessageType<unknown>;
  readonly responseStream: boolean;
}

/** A service as the generated code describes it. */
export interface ServiceDefinition {
  readonly fullName: string;
  readonly methods: Readonly<Record<string, MethodDefinition>>;
}

type Message<Type> = Type extends MessageType<infer T> ? T : never;

/**
 * A request stream decides first: such a call takes no request, because messages are written to
 * its handle. A flag typed as plain `boolean` rather than `true` lands in the other branch.
 */
type Call<M extends MethodDefinition> = M['requestStream'] extends true
  ? () => Promise<BidiStreamHandle<Message<M['requestType']>, Message<M['responseType']>>>
  : (
      request: DeepPartial<Message<M['requestType']>>,
    ) => M['responseStream'] extends true
      ? BaseStream<Message<M['responseType']>>
      : Promise<Message<M['responseType']>>;

/** The methods of a service under their wire names, each taking a partial request. */
export type ServiceApi<D extends ServiceDefinition> = {
  [K in keyof D['methods'] as D['methods'][K]['name']]: Call<D['methods'][K]>;
};

/** The client is asked for with each call, so that a class may list its services as fields. */
export function createServiceApi<D extends ServiceDefinition>(
  base: GrpcApiBase,
  client: () => GrpcWebWrapper,
  definition: D,
): ServiceApi<D> {
  const calls = Object.values(definition.methods).map((method) => {
    const { name, requestType, responseType } = method;
    const path = `/${definition.fullName}/${name}`;
    if (method.requestStream) {
      return [name, () => base.makeBidirectionalStreamingRequest(client(), path, requestType, responseType)];
    }
    // `bind` keeps `this`, since `send` is called detached from `base`.
    const send = method.responseStream
      ? base.makeServerStreamingRequest.bind(base)
      : base.makeUnaryRequest.bind(base);
    return [
      name,
      (request: DeepPartial<unknown>) =>
        send(client(), path, requestType, responseType, requestType.fromPartial(request)),
    ];
  });
  return Object.fromEntries(calls) as ServiceApi<D>;
}
