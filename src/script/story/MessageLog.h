#pragma once

#include "script/story/MessageMarkup.h"

namespace game::script {

// How a voice was asked for.
struct VoiceInfo {
    std::string id, option;
    bool operator==(const VoiceInfo&) const = default;
};

// What somebody has said before the window was emptied.
struct MessageLogEntry {
    int id = 0;
    std::string speaker;
    script::MessageChunks messageChunks;
    std::vector<VoiceInfo> voiceInfos;
};

// All that was said in a story.
class MessageLogRepository {
public:
    void SetSpeakerName(std::string speakerName) { _buffer.speaker = std::move(speakerName); }
    void AppendMessageChunks(const MessageChunks& chunks);
    void AppendVoiceId(std::string voiceId, std::string option);
    const std::vector<VoiceInfo>& CurrentVoices() const { return _buffer.voiceInfos; }

    void FlushBuffer(bool clearSpeakerName = false);  // what was said is over; silence leaves no entry
    const std::vector<MessageLogEntry>& GetLogs() const { return _logs; }

private:
    std::vector<MessageLogEntry> _logs;
    MessageLogEntry _buffer;
};

}  // namespace game::script
