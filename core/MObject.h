#pragma once

// The root of the polymorphic objects of the framework; owners delete them through it.
class MObject {
public:
    virtual ~MObject() = default;
};
