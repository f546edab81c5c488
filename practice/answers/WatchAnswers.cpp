/*
 * Serves a small script over HTTP that shows the tanks of a person as JSON. The uuid is looked up
 * among players and the server's own people alike, in a list made anew for each request, so the
 * answer shows the garage as it is now. A missing field and an unknown uuid both give no answer
 * text.
 */
#include <nlohmann/json.hpp>

#include "practice/PracticeServer.h"
#include "practice/answers/Townspeople.h"

namespace kv {

/// Who looks at another player's garage asks a script.
void answerWatchers(PracticeServer& server) {
    // The handler refers to the server, which therefore has to live as long as the handler can be
    // called.
    server.http().serve("/observechar.php", [&server](const auto& fields) -> std::optional<std::string> {
        const auto uuid = fields.find("charoid");
        if (uuid == fields.end()) return std::nullopt;
        for (const Townsperson& person : server.part<Townspeople>().everybody()) {
            if (person.uuid != uuid->second) continue;
            auto tanks = nlohmann::json::array();
            // The order of person.tanks is kept, so the client gets the strongest first.
            for (const TankInstance& tank : person.tanks)
                tanks.push_back({{"tank_uuid", tank.m_tankUuid},
                                 {"tank_id", tank.m_tpltId},
                                 {"level", tank.m_level},
                                 {"star", tank.m_star},
                                 {"grade", tank.m_grade},
                                 {"power", tank.m_power}});
            const nlohmann::json answer{
                {"char_name", person.name}, {"char_uuid", uuid->second}, {"char_tank", tanks}};
            return answer.dump();
        }
        return std::nullopt;
    });
}

}  // namespace kv
