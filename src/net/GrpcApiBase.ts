/*
 * Base for API classes that send gRPC calls through a client given with each call. Unary and
 * bidirectional calls go straight to that client with the metadata added, while server streaming
 * is wrapped into a `BaseStream`. The wrapping is a function of its own, so that it can also be
 * used with other metadata and with a conversion of the messages.
 */
import type { BaseStream } from '#/streams/BaseStream';
import { grpcReadableStreamToBaseStream } from '#/streams/grpcReadableStreamToBaseStream';
import type { CallHeaders } from './GrpcError';
import type { GrpcWebWrapper, MessageType } from './GrpcWebWrapper';
import type { BidiStreamHandle } from './streamHandles';

/** The calls of an API facade: each carries the facade's metadata besides the headers of the client. */
export class GrpcApiBase {
  /**
   * Fixed for the life of the instance and sent with each of its calls; it may be absent.
   */
  constructor(readonly grpcMetadata?: CallHeaders) {}

  makeUnaryRequest<Req, Res>(
    client: GrpcWebWrapper,
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    request: Req,
  ): Promise<Res> {
    return client.makeUnaryRequest(path, requestType, responseType, request, this.grpcMetadata);
  }

  makeServerStreamingRequest<Req, Res>(
    client: GrpcWebWrapper,
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    request: Req,
  ): BaseStream<Res> {
    // Messages are passed on unchanged; a caller who needs items of another type uses the function
    // directly.
    return createServerStreamingRequestStream(
      client,
      path,
      requestType,
      responseType,
      request,
      this.grpcMetadata,
      (message) => message,
    );
  }

  makeBidirectionalStreamingRequest<Req, Res>(
    client: GrpcWebWrapper,
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
  ): Promise<BidiStreamHandle<Req, Res>> {
    return client.makeBidirectionalStreamingRequest(path, requestType, responseType, this.grpcMetadata);
  }
}

/** The returned stream sends nothing before its `start()`; closing it abandons the call. */
export function createServerStreamingRequestStream<Req, Res, Item>(
  client: GrpcWebWrapper,
  path: string,
  requestType: MessageType<Req>,
  responseType: MessageType<Res>,
  request: Req,
  metadata: CallHeaders | undefined,
  transform: (message: Res) => Item,
): BaseStream<Item> {
  // The request is handed over as a function, so that creating the stream doesn't yet make the
  // call.
  return grpcReadableStreamToBaseStream(
    () => client.makeServerStreamingRequest(path, requestType, responseType, request, metadata),
    transform,
  );
}
