#pragma once

#include "gui/raster/MBitmap.h"

#include <functional>
#include <map>
#include <string>

// A picture that ./pictures draws into output/pictures/NAME.png. Defining it in any file of this folder is enough:
//
//     const MPicture buttons("buttons", [] { MBitmap sheet({ 400, 300 }); ...; return sheet; });
struct MPicture {
    using Draw = std::function<MBitmap()>;

    MPicture(const std::string& name, Draw draw) { GetAll().emplace(name, std::move(draw)); }

    static std::map<std::string, Draw>& GetAll()
    {
        static std::map<std::string, Draw> all;
        return all;
    }
};
