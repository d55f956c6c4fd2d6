/*
 * Gathers what is said in one buffered entry, which a flush moves to the log.
 */
#include "script/story/MessageLog.h"

namespace game::script {

void MessageLogRepository::AppendMessageChunks(const MessageChunks& chunks) {
    auto& all = _buffer.messageChunks;
    all.insert(all.end(), chunks.begin(), chunks.end());
}
void MessageLogRepository::AppendVoiceId(std::string voiceId, std::string option) {
    _buffer.voiceInfos.push_back({std::move(voiceId), std::move(option)});
}

void MessageLogRepository::FlushBuffer(bool clearSpeakerName) {
    // Made before the move, since it needs the buffer's id and speaker. Ids go up without an entry
    // too.
    MessageLogEntry next{.id = _buffer.id + 1};
    if (!clearSpeakerName) next.speaker = _buffer.speaker;
    if (!_buffer.messageChunks.empty()) _logs.push_back(std::move(_buffer));
    _buffer = std::move(next);
}

}  // namespace game::script
