// Settings of the app. The service that hands out the page can set each of them.
const told = JSON.parse(document.getElementById('settings')?.textContent || '{}') as Partial<Record<string, string>>

export const config = {
  /** the service address, without "/" at its end; empty where the service also serves the app */
  base_url: told.base_url ?? '',
  /** whom people call who cannot sign up; without a number, nobody is offered */
  support_phone: told.support_phone ?? '',
  /** reads texts aloud; without an address the assistant offers no reading */
  speech_url: told.speech_url ?? '',
  speech_client: told.speech_client ?? '',
  /** turns addresses into coordinates */
  geocoding_url: told.geocoding_url ?? '',
  geocoding_key: told.geocoding_key ?? '',
  /** the pictures of a map, an address with {x}, {y} and {z}; without one, maps show distances only */
  map_tiles: told.map_tiles ?? '',
  /** the web search that the order export page leads to */
  export_name: told.export_name ?? '网页搜索',
  export_url: told.export_url ?? '',
  /** the web shop, which shows each company's home page */
  web_shop_url: told.web_shop_url ?? '',
}

/** A path on the service, such as a stored picture, as an address that the phone can open. */
export const serviceUrl = (path: string) => (path.startsWith('/') ? config.base_url + path : path)
