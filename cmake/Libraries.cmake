# The libraries that the product calls. Linux builds use Debian's packages, Windows builds the cached ones.
find_package(ZLIB REQUIRED)
