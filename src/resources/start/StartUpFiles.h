#pragma once

#include <memory>

#include "resources/start/InitLocalDataProxy.h"

namespace kv {

/// What every start begins with. The packaged file res/local.cub names the configuration server; server.cub
/// from there names all the others and sets the game's switches, in GlobalData and GameDefine. With
/// downloaded resources, the tables and translations are then brought up to date and read.
///
/// What can't be read ends the start: it is logged, and LOAD_SERVERCUB_FAIL tells the player.
class StartUpFiles {
public:
    void loadLocalConfig();

    Signal<> complete;

private:
    void readLocalConfig();
    void readServerConfig();

    XmlFile m_file;
    std::unique_ptr<InitLocalDataProxy> m_localData;
    Subscription m_subscription;
};

}  // namespace kv
