/*
 * Fetches a picture over the web as a coroutine and yields null at each checked failure: a blank
 * address, an unsuccessful request, or bytes that become a placeholder.
 */
#include "net/api/TextureDownloader.h"

#include "platform/text/Text.h"
#include "platform/web/WebRequest.h"

namespace game::net {

Task<Ref<Texture>> TextureDownloader::StartDownload(std::string uri) {
    if (IsBlank(uri)) co_return nullptr;
    const auto request = New<WebRequest>(uri);
    co_await request->Send();
    if (request->Result() != WebResult::Success) co_return nullptr;
    auto texture = Texture::FromBytes(request->Data(), uri);
    if (texture->IsPlaceholder()) co_return nullptr;
    co_return texture;
}

}  // namespace game::net
