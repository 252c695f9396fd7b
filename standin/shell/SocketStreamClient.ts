import type { CallHeaders } from '#/net/GrpcError';
import { GrpcWebWrapper, type MessageType } from '#/net/GrpcWebWrapper';
import type { ServerStreamHandle } from '#/net/streamHandles';

/** Carries streams over WebSockets, since a browser has no more than six requests open to one host. */
export class SocketStreamClient extends GrpcWebWrapper {
  override async makeServerStreamingRequest<Req, Res>(
    path: string,
    requestType: MessageType<Req>,
    responseType: MessageType<Res>,
    request: Req,
    metadata?: CallHeaders,
  ): Promise<ServerStreamHandle<Res>> {
    const call = await this.makeBidirectionalStreamingRequest(path, requestType, responseType, metadata);
    call.write(request as Parameters<typeof call.write>[0]);
    return call;
  }
}
