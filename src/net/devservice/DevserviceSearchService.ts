import type { PlayerSearchService } from '#/bridge/services';
import type { DevserviceGrpcApi } from './DevserviceGrpcApi';

/** Answers player searches as the bridge does, whose personas name one field differently. */
export class DevserviceSearchService implements PlayerSearchService {
  constructor(private readonly api: DevserviceGrpcApi) {}

  SearchPlayers: PlayerSearchService['SearchPlayers'] = async (request) => {
    const { personas } = await this.api.PlayerSearch.SearchPlayers(request);
    return { personas: personas.map((persona) => ({ ...persona, namespace: persona.nameSpaceName })) };
  };
}
