#pragma once

#include "tests/support/MTestUserData.h"
#include "tools/pictures/LoadScaledStyle.h"
#include "tools/session/MEditorSession.h"

// For pictures of the product: a new user, a large screen, and the plugin with its editor still closed.
//
//     MEditorScene scene(2);
//     MControl& editor = scene.session.OpenEditor();
//     scene.session.Play(1000);
//     return scene.TakePicture(editor);
struct MEditorScene : MTestUserData, MMemoryDesktop {
    explicit MEditorScene(double scale = 1)
        : MMemoryDesktop(LoadScaledStyle(scale))
    {
        GetSystem().workAreas = { { 0, 0, 3840, 2160 } };
    }

    MEditorSession session{ *this };
};
