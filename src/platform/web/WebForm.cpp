#include "platform/web/WebForm.h"

#include "platform/web/Uri.h"

namespace platform {

void WebForm::AddField(std::string_view name, std::string_view value) {
    if (!_data.empty()) _data += '&';
    _data += EscapeUriPart(name) + '=' + EscapeUriPart(value);
}

}  // namespace platform
