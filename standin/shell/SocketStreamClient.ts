import type { CallHeaders } from '#/net/GrpcError';
import { GrpcWebWrapper, type MessageType } from '#/net/GrpcWebWrapper';
import type { ServerStreamHandle } from '#/net/streamHandles';

/** Streams that end by themselves at once. A request needs no connection of its own, so their answers come sooner. */
const SHORT_STREAM = /\/BatchGet\w+$/;

/** Carries lasting streams over WebSockets, since a browser has no more than six requests open to one host. */
export class SocketStreamClient extends GrpcWebWrapper {
  override async makeServerStreamingRequest<Req, Res>(
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    request: Req,
    metadata?: CallHeaders,
  ): Promise<ServerStreamHandle<Res>> {
    if (SHORT_STREAM.test(path)) {
      return super.makeServerStreamingRequest(path, requestType, responseType, request, metadata);
    }
    const call = await this.makeBidirectionalStreamingRequest(path, requestType, responseType, metadata);
    call.write(request as Parameters<typeof call.write>[0]);
    return call;
  }
}
