/*
 * Plays the preset exchange for tests of its client: Reply and Offer build the scripted answers,
 * and GetSent unpacks what the client uploaded. Constructing it already changes the plugin
 * configuration, so it has to exist before the client looks up the server.
 */
#pragma once

#include "plugin/Configuration.h"
#include "presets/MPresetFolder.h"
#include "presets/PresetTree.h"
#include "tests/io/MScriptedServer.h"
#include "tests/io/Support.h"

// A scripted exchange server, which enters its address into the user's configuration.
struct ExchangeServer : MScriptedServer {
    explicit ExchangeServer(std::vector<std::string> replies)
        : MScriptedServer(std::move(replies))
    {
        const MString server = MString::FromCStringCopy("127.0.0.1:" + GetPort());
        ChangePluginConfiguration([&](MXMLElement& root) { root.SetAttribute("PresetExchangeServer", server); });
    }

    static std::string Reply(const std::string& body) { return "HTTP/1.0 200 OK\r\n\r\n" + body; }
    static std::string Offer(const std::string& presets)
    {
        MXMLElement packed;
        // Presets side by side have no common root, which XML needs, so an element is put around
        // them.
        packed.StoreElementAsData(Parse(R"(<x a="">)" + presets + "</x>"), true);
        return Reply(GetBytes(MMemoryStream(packed.GetText().GetNarrowData())));
    }

    // The presets that the client has sent with its second request.
    MPresetFolder GetSent()
    {
        // Throws if there was no second request, instead of reading past the end.
        const std::string& request = GetRequests().at(1);
        // The marker is 15 characters long, so the digits begin right behind it and run to the end
        // of the request.
        const MString digits = MString::FromCStringCopy(request.substr(request.find("&cmd=send&data=") + 15));
        return MPresetFolder(std::make_shared<MXMLElement>(PresetTree::Expand(digits)));
    }
};
