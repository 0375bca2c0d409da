#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

namespace {

const MPicture editorFresh("editor-fresh", [] {
    MEditorScene scene;
    MControl& editor = scene.session.OpenEditor();
    scene.session.Play(200);
    return scene.TakePicture(editor);
});

} // namespace
