#pragma once

#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"
#include "tools/session/MEditorSession.h"

// The fixture of the editors: the product with its editor open, in the built-in look, for a user who is new.
class MEditorTest : public MWindowTest {
protected:
    MEditorTest()
        : MWindowTest(LoadBuiltInStyle())
    {
        session.OpenEditor({ 880, 760 });
    }

    const MTestUserData user;
    MEditorSession session{ *this };
    MCorvaneAudioEffectPlugin& plugin = session.plugin;
    ValtrixAudioEffectPlugin& effect = session.effect;
};
